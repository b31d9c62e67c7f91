global using Dwellory;
global using Dwellory.Engine;
global using Dwellory.Tables;
global using Nuvlet;
global using Quenlo;
global using TorvikSDK;
global using TorvikSDK.Network.API;
global using TorvikSDK.Network.API.Protocol;
// The protocol has a message of this name.
global using File = System.IO.File;
// What the game reports to its developers: the kinds of reports, and the reasons that they name.
global using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;
