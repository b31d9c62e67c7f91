global using Dwellory;
global using Dwellory.Engine;
global using Dwellory.Tables;
global using Nuvlet;
global using Quenlo;
global using TorvikSDK;
global using TorvikSDK.Network.API;
global using TorvikSDK.Network.API.Protocol;
// Names that two of these rooms use: the game means the second.
global using File = System.IO.File;
global using Path = System.IO.Path;
