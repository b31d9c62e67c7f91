// Copies the licences of typeface, art, libraries and .NET out of their packages: licences.js GAME-FOLDER PARTS.deps.json NUGET-FOLDER
const fs = require("fs");
const path = require("path");

const [game, parts, nuget] = process.argv.slice(2);
const content = path.join(__dirname, "..", "content");
const read = file => fs.readFileSync(file, "utf8");

// Libraries stand there as "NVorbis/0.10.5", a runtime that lies in the folder as "runtimepack.Microsoft.NETCore.App.Runtime.win-x64/10.0.1".
const libraries = Object.entries(JSON.parse(read(parts)).libraries)
    .filter(([, { type }]) => type === "package" || type === "runtimepack")
    .map(([name]) => name.replace("runtimepack.", "").toLowerCase())
    .map(name => [path.dirname(name), path.join(nuget, name)]);
const art = Object.keys(JSON.parse(read(path.join(content, "package.json"))).dependencies)
    .map(name => [path.basename(name), path.join(content, "node_modules", name)]);

fs.rmSync(path.join(game, "licences"), { recursive: true, force: true });
for (const [name, from] of [...libraries, ...art]) {
    const files = fs.readdirSync(from);
    const texts = files.filter(file => /licen[cs]e|notice/i.test(file));
    const to = path.join(game, "licences", name);
    fs.mkdirSync(to, { recursive: true });
    // A package without a licence file names its licence and its authors in its description.
    for (const file of texts.length > 0 ? texts : files.filter(file => /\.nuspec$|^README/i.test(file)))
        fs.copyFileSync(path.join(from, file), path.join(to, file));
}
