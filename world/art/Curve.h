#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace art {

// A point that a drawn line passes through.
struct Knot {
    double x = 0, y = 0;
    double width = 0;     // of a strand at this place
    bool corner = false;  // the line turns sharply here
    bool bare = false;    // the way to the next point has no outline
};

// "x y, x y!, x y width~": "!" marks a corner, "~" a bare way. Throws at anything else.
std::vector<Knot> readKnots(std::string_view text);

// The right half of a shape, from top to bottom, completed by its mirror image.
std::vector<Knot> mirrored(std::vector<Knot> half);

// SVG path data. The outline is the same line without its bare ways.
struct Path {
    std::string shape, outline;
};
Path smoothPath(const std::vector<Knot>& knots, bool closed);

// A strand along the points, as wide as each says, with round ends. A bare end has no outline.
Path strandPath(const std::vector<Knot>& knots);

// A line drawn with a pen: thin where it begins and ends, full in the middle.
std::string penPath(const std::vector<Knot>& knots, double width);

}  // namespace art
