#include "tools/baker/sources.h"

#include <yaml-cpp/yaml.h>

#include <map>
#include <set>

namespace baker {
namespace {

constexpr int mostTextRows = 100000;

std::vector<std::string> split(std::string_view text, char at) {
    std::vector<std::string> pieces;
    for (size_t from = 0; from <= text.size();) {
        const size_t to = std::min(text.find(at, from), text.size());
        pieces.emplace_back(text.substr(from, to - from));
        from = to + 1;
    }
    return pieces;
}

// Turns one file's YAML into a tree. A map's value has the line of its key.
struct YamlReader {
    const std::string* file;
    bool faultless = true;

    void refuse(int line, const std::string& what) {
        complain({file, line}, what);
        faultless = false;
    }

    Tree convert(const YAML::Node& yaml, int line, int depth = 0) {
        Node node{Kind::nothing, {file, line}, {}, {}};
        if (depth > 100) {
            refuse(line, "an alias contains itself");
        } else if (yaml.IsScalar()) {
            node.kind = Kind::value;
            node.text = yaml.Scalar();
        } else if (yaml.IsSequence()) {
            node.kind = Kind::list;
            for (const YAML::Node& item : yaml) node.add(convert(item, item.Mark().line + 1, depth + 1));
        } else if (yaml.IsMap()) {
            node.kind = Kind::map;
            for (const auto& entry : yaml) {
                const std::string& key = entry.first.Scalar();
                const int keyLine = entry.first.Mark().line + 1;
                if (const Tree first = node.get(key))
                    refuse(keyLine, "'" + key + "' already stands in line " + std::to_string(first->place.line));
                node.set(key, convert(entry.second, keyLine, depth + 1));
            }
        }
        return finish(std::move(node));
    }

    Tree read(const std::string& text) {
        try {
            return convert(YAML::Load(text), 1);
        } catch (const YAML::Exception& error) {
            refuse(error.mark.line + 1, "not YAML: " + error.msg);
            return salvage(text);
        }
    }

    // Each entry that begins at the left edge is read by itself, so that one slip costs one entry.
    Tree salvage(const std::string& text) {
        std::vector<std::string> entries(1);
        size_t linesBefore = 0;
        for (const std::string& line : split(text, '\n')) {
            if (line.find_first_of(" \t#]}") != 0 && !line.empty()) entries.emplace_back(linesBefore, '\n');
            entries.back() += line + '\n';
            ++linesBefore;
        }
        Node whole = mapAt({file, 1});
        for (const std::string& entry : entries) {
            try {
                const Tree piece = convert(YAML::Load(entry), 1);
                if (whole.items.empty() && piece->isList()) whole.kind = Kind::list;
                if (piece->kind == whole.kind)
                    whole.items.insert(whole.items.end(), piece->items.begin(), piece->items.end());
            } catch (const YAML::Exception&) {
                continue;
            }
        }
        return finish(std::move(whole));
    }
};

Tree readYamlFile(const Workshop& shop, const fs::path& file) {
    const std::string text = readFile(file);
    YamlReader reader{shop.placeOf(file).file};
    const fs::path kept = shop.cache / "parsed" / hashOf(*reader.file + '\n' + text);
    if (Tree known = decode(readFile(kept))) return known;
    Tree tree = reader.read(text);
    if (reader.faultless) writeFile(kept, encode(tree));
    return tree;
}

struct Line {
    Place place;
    std::vector<std::string> cells;
};

std::vector<Line> readLines(const Workshop& shop, const fs::path& file, bool withComments) {
    std::vector<Line> lines;
    Place place = shop.placeOf(file, 0);
    for (std::string& line : split(readFile(file), '\n')) {
        ++place.line;
        if (line.ends_with('\r')) line.pop_back();
        if (!line.empty() && !(withComments && line.starts_with('#'))) lines.push_back({place, split(line, '\t')});
    }
    if (lines.empty()) complain(shop.placeOf(file), "the title line is missing");
    return lines;
}

Tree readTsv(const Workshop& shop, const fs::path& file) {
    const std::vector<Line> lines = readLines(shop, file, true);
    Node table = listAt(shop.placeOf(file));
    for (size_t i = 1; i < lines.size(); ++i) {
        const auto& [place, cells] = lines[i];
        const std::vector<std::string>& titles = lines[0].cells;
        if (cells.size() > titles.size()) complain(place, "more cells than the title line has columns");
        Node row = mapAt(place);
        for (size_t c = 0; c < titles.size(); ++c)
            row.set(titles[c], textTree(c < cells.size() ? cells[c] : "", place));
        table.add(finish(std::move(row)));
    }
    return finish(std::move(table));
}

Tree textRow(std::vector<std::string> cells, size_t languages, Place place) {
    Node row = listAt(place);
    cells.resize(languages, cells.empty() ? "-" : cells.front());
    for (std::string& cell : cells) {
        for (size_t at = cell.find("\\n"); at != std::string::npos; at = cell.find("\\n", at))
            cell.replace(at, 2, "\n");
        row.add(textTree(std::move(cell), place));
    }
    return finish(std::move(row));
}

Tree readTextTable(const Workshop& shop, const fs::path& file) {
    std::vector<Line> lines = readLines(shop, file, false);
    Node table = listAt(shop.placeOf(file));
    const bool numbered = !lines.empty() && lines[0].cells[0] == "number";
    const size_t languages = lines.empty() ? 0 : lines[0].cells.size() - numbered;
    const Tree unused = textRow({}, languages, table.place);
    for (size_t i = 1; i < lines.size(); ++i) {
        auto& [place, cells] = lines[i];
        size_t index = i - 1;
        if (numbered) {
            double number = 0;
            if (!engine::parseNumber(cells[0], number) || number < 1 || number > mostTextRows) {
                complain(place, "'" + cells[0] + "' is no row number");
                continue;
            }
            index = static_cast<size_t>(number) - 1;
            cells.erase(cells.begin());
        }
        if (cells.size() != languages) {
            complain(place, std::string(cells.size() < languages ? "a column is missing: " : "a column too many: ") +
                                std::to_string(cells.size()) + " cells for " + std::to_string(languages) + " languages");
        }
        while (table.items.size() <= index) table.add(unused);
        if (table.items[index].second != unused) complain(place, "row " + std::to_string(index + 1) + " stands twice");
        table.items[index].second = textRow(cells, languages, place);
    }
    return finish(std::move(table));
}

}  // namespace

std::vector<Tree> readYaml(const Workshop& shop, const std::vector<fs::path>& files) {
    std::vector<Tree> trees(files.size());
    shop.inParallel("Reading", files.size(), [&](size_t i) { trees[i] = readYamlFile(shop, files[i]); });
    return trees;
}

std::vector<Tree> readMaps(const Workshop& shop, const std::vector<fs::path>& files) {
    std::vector<Tree> maps;
    for (const Tree& tree : readYaml(shop, files)) {
        if (tree->isMap()) maps.push_back(tree);
        else if (!tree->isNull()) complain(tree->place, "the file must be a map from key to entry");
    }
    return maps;
}

Tree joinMaps(const std::vector<Tree>& maps, const std::string& kind) {
    Node joined = mapAt();
    std::map<std::string, Place> seen;
    for (const Tree& map : maps) {
        for (const auto& [key, entry] : map->items) {
            const auto [first, isNew] = seen.try_emplace(key, entry->place);
            if (isNew) joined.items.emplace_back(key, entry);
            else complain(entry->place, "the " + kind + " '" + key + "' already stands in " + first->second.text());
        }
    }
    return finish(std::move(joined));
}

Tree readTables(const Workshop& shop) {
    Node tables = mapAt();
    const std::vector<fs::path> yamlFiles = shop.files("tables", {".yaml"});
    const std::vector<Tree> trees = readYaml(shop, yamlFiles);
    for (size_t i = 0; i < trees.size(); ++i) tables.set(shop.nameOf(yamlFiles[i], "tables"), trees[i]);
    for (const fs::path& file : shop.files("tables", {".tsv"})) {
        const std::string name = shop.nameOf(file, "tables");
        if (tables.get(name)) complain(shop.placeOf(file), "the table '" + name + "' also exists as YAML");
        else tables.set(name, readTsv(shop, file));
    }
    return finish(std::move(tables));
}

Tree readTexts(const Workshop& shop) {
    Node texts = mapAt();
    for (const fs::path& file : shop.files("texts", {".tsv"}))
        texts.set(shop.nameOf(file, "texts"), readTextTable(shop, file));
    return finish(std::move(texts));
}

}  // namespace baker
