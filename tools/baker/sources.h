// Reading what is written as text: YAML files, tables and text tables.
#pragma once

#include "tools/baker/workshop.h"

namespace baker {

// One tree a file. Of a file with a syntax error, the entries that are whole.
std::vector<Tree> readYaml(const Workshop& shop, const std::vector<fs::path>& files);
// The same for files that must be maps.
std::vector<Tree> readMaps(const Workshop& shop, const std::vector<fs::path>& files);
// The entries of all these maps in one. A key stands once.
Tree joinMaps(const std::vector<Tree>& maps, const std::string& kind);

Tree readTables(const Workshop& shop);
Tree readTexts(const Workshop& shop);

}  // namespace baker
