#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Stage.h"

namespace engine {

std::string pathOf(const Object& object);  // down from the root, for people to read

// Something that a person would see at once to be wrong.
struct Flaw {
    const Object* object;
    std::string what;

    std::string describe() const;  // with the object's path
};

// Where an object's picture has a face, as shares of its width and height from the lower left.
using FindFace = std::function<std::optional<Rect>(const Object&)>;

// Looks at what the stage has gathered: for texts that leave their rectangles or are cut off, ids
// in place of texts, pictures that failed, faces cut by their pager or the window's edge, and
// buttons outside the safe area, which is in pixels.
std::vector<Flaw> findFlaws(const Stage& stage, const Rect& safeArea,
                            const FindFace& findFace = {});

}  // namespace engine
