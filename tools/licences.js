// Copies the licences of typeface, art and libraries out of their packages: licences.js GAME-FOLDER NUGET-FOLDER
const fs = require("fs");
const path = require("path");

const [game, nuget] = process.argv.slice(2);
const content = path.join(__dirname, "..", "content");
const read = file => fs.readFileSync(file, "utf8");

const libraries = Object.values(JSON.parse(read(path.join(game, "dwellory.deps.json"))).libraries)
    .filter(library => library.type === "package")
    .map(library => [path.dirname(library.path), path.join(nuget, library.path)]);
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
