#pragma once

#include "engine/engine.h"

namespace battle {

// A row of content/tables/templatelists.tsv. Code names one by a constant, as it names a template,
// so that the checker knows of it.
class TemplateList {
public:
    explicit TemplateList(const char* name);
    // For names that come from tables; the key of a template gives a list of that one.
    static const List<Template>& named(const std::string& name);
    static List<Template> ofKeys(const List<std::string>& keys);
    static void checkKeys(Check& check, Data keys);
    static void checkName(Check& check, Data name);  // of a list or a template

    const List<Template>& all() const;
    int size() const { return all().size(); }
    const Template& operator[](int index) const { return all()[index]; }
    const Template& random() const { return Random::pick(all()); }

private:
    const char* name;
    mutable const List<Template>* row = nullptr;
};

}  // namespace battle
