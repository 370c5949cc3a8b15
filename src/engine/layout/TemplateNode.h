#pragma once

#include <string>
#include <vector>

#include "engine/layout/Widget.h"

namespace engine {

// One element of a template, with everything worked out that doesn't change between its copies.
struct TemplateNode {
    struct Setting {
        size_t part;
        WidgetKind::Set set;
    };

    std::string name, tag;
    Layout layout;
    float z = 0;
    Vec3 scale{1, 1, 1}, rotation;
    bool isActive = true;
    std::vector<WidgetKind::Part> parts;
    std::vector<Setting> settings;
    std::vector<TemplateNode> children;
};

}  // namespace engine
