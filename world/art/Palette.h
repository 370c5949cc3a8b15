#pragma once

#include <map>
#include <string>
#include <string_view>

namespace art {

// The colours of a drawing by name. Shades follow from each, so that light, shadow and outline
// always belong together: "hair", "hair.light", "hair.low", "hair.dark", "hair.line".
class Palette {
public:
    // "#rrggbb"
    void set(std::string name, std::string_view hex);
    // Throws when there is no such colour or shade.
    std::string color(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> mColors;
};

}  // namespace art
