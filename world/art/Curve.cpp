/*
 * Reads points from text and turns them into SVG path data for shapes, strands and pen strokes.
 * The points go through pieces, which lays Bézier curves through them; smoothPath writes these
 * curves out as they are, while strandPath and penPath walk along them in samples and join up
 * points half a width to either side. Path strings are only appended to, so the order of the calls
 * is the order of drawing. The curves need at least two points, which readKnots checks.
 */
#include "art/Curve.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace art {

namespace {

struct Vec {
    double x, y;
    Vec operator+(Vec o) const { return {x + o.x, y + o.y}; }
    Vec operator-(Vec o) const { return {x - o.x, y - o.y}; }
    Vec operator*(double f) const { return {x * f, y * f}; }
    double length() const { return std::hypot(x, y); }
    Vec unit() const {
        double l = length();
        // Two knots at the same place give a zero vector instead of a division by zero.
        return l > 0 ? Vec{x / l, y / l} : Vec{0, 0};
    }
};

Vec at(const Knot& k) {
    return {k.x, k.y};
}

void write(std::string& path, char command, std::initializer_list<Vec> points) {
    path += command;
    for (Vec p : points) {
        char text[48];
        // Rounded to a tenth; the space after each pair lets the next number or command follow
        // directly.
        std::snprintf(text, sizeof text, "%.1f %.1f ", p.x, p.y);
        path += text;
    }
}

struct Piece {
    Vec from, handle1, handle2, to;
    Vec point(double t) const {
        double s = 1 - t;
        return from * (s * s * s) + handle1 * (3 * s * s * t) + handle2 * (3 * s * t * t) +
               to * (t * t * t);
    }
};

// The handles make a circle of points that lie on one.
std::vector<Piece> pieces(const std::vector<Knot>& knots, bool closed) {
    int count = static_cast<int>(knots.size());
    // Wraps round at both ends, so that -1 and count are good indices and a closed line has
    // neighbours everywhere.
    auto knot = [&](int i) -> const Knot& { return knots[(i + count) % count]; };
    // A free end has no direction to keep to. If both ends of a piece are free, its handles stay
    // on the chord and it is a straight line.
    auto free = [&](int i) { return knot(i).corner || (!closed && (i <= 0 || i >= count - 1)); };
    auto direction = [&](int i) {
        Vec before = at(knot(i)) - at(knot(i - 1)), after = at(knot(i + 1)) - at(knot(i));
        // Each chord is weighted with the other one's length, so the nearer neighbour counts more:
        // chords (1, 0) and (0, 3) add up to (3, 1). This is the tangent of the circle through the
        // three points.
        return (before.unit() * after.length() + after.unit() * before.length()).unit();
    };
    std::vector<Piece> result;
    // A closed line has as many pieces as knots, the last leading back to the first; an open one
    // has one fewer.
    for (int i = 0; i + (closed ? 0 : 1) < count; ++i) {
        Vec from = at(knot(i)), to = at(knot(i + 1));
        double reach = (to - from).length() * 0.36;
        bool freeFrom = free(i), freeTo = free(i + 1);
        Vec handle1 = from + (to - from) * 0.36, handle2 = to - (to - from) * 0.36;
        if (!freeFrom) handle1 = from + direction(i) * reach;
        if (!freeTo) handle2 = to - direction(i + 1) * reach;
        // A corner bends its line towards the other end's handle, so that it stays one arc.
        if (freeFrom && !freeTo) handle1 = from + (handle2 - from) * 0.5;
        if (freeTo && !freeFrom) handle2 = to + (handle1 - to) * 0.5;
        result.push_back({from, handle1, handle2, to});
    }
    return result;
}

struct Sample {
    Vec point, normal;
    double width, way;  // way: 0 to 1 along the whole line
};

std::vector<Sample> samples(const std::vector<Knot>& knots) {
    constexpr int kSteps = 14;
    auto parts = pieces(knots, false);
    std::vector<Sample> result;
    for (size_t i = 0; i < parts.size(); ++i) {
        // Later pieces skip their first point, as the piece before ended there: three knots give
        // 15 + 14 = 29 samples.
        for (int s = i ? 1 : 0; s <= kSteps; ++s) {
            // The soft share levels out at both knots, so that the width has no kink there.
            double t = static_cast<double>(s) / kSteps, soft = t * t * (3 - 2 * t);
            result.push_back({parts[i].point(t),
                              {},
                              knots[i].width + (knots[i + 1].width - knots[i].width) * soft,
                              0});
        }
    }
    double length = 0;
    for (size_t i = 0; i < result.size(); ++i) {
        // The direction is taken from the neighbours on both sides, and at either end of the line
        // from the only one there is.
        Vec before = result[i ? i - 1 : 0].point;
        Vec along = (result[std::min(i + 1, result.size() - 1)].point - before).unit();
        length += (result[i].point - before).length();
        result[i].normal = {-along.y, along.x};
        result[i].way = length;
    }
    // Until here way was a length, since the whole is known only after the loop. The lower bound
    // matters when all points coincide.
    for (auto& sample : result) sample.way /= std::max(length, 1e-6);
    return result;
}

// One side of the line from its begin to its end, or the other one back.
void side(std::string& path, const std::vector<Sample>& line, bool back) {
    for (size_t i = 0; i < line.size(); ++i) {
        auto& s = line[back ? line.size() - 1 - i : i];
        // An empty path is begun, any other continued, so the caller decides by the string it
        // passes whether this side joins what was drawn before.
        write(path, path.empty() ? 'M' : 'L', {s.point + s.normal * (s.width / (back ? -2 : 2))});
    }
}

// Half a circle round an end of the line, from the side that was drawn to the other one.
void cap(std::string& path, const Sample& end, bool atEnd) {
    constexpr int kSteps = 10;
    Vec across = end.normal * (atEnd ? 1 : -1);
    // Along the line at its end and against it at its beginning, so that the arc bulges away from
    // the strand.
    Vec out = {across.y, -across.x};
    // The points at 0 and 180 degrees are left out, because the sides supply them.
    for (int i = 1; i < kSteps; ++i) {
        double angle = M_PI * i / kSteps;
        Vec offset = across * std::cos(angle) + out * std::sin(angle);
        write(path, 'L', {end.point + offset * (end.width / 2)});
    }
}

}  // namespace

std::vector<Knot> readKnots(std::string_view text) {
    std::vector<Knot> result;
    const char* p = text.data();
    const char* end = p + text.size();
    auto blank = [&] {
        while (p < end && std::isspace(static_cast<unsigned char>(*p))) ++p;
    };
    auto number = [&](double& value) {
        blank();
        auto [next, error] = std::from_chars(p, end, value);
        if (error != std::errc{}) return false;
        p = next;
        return true;
    };
    while (blank(), p < end) {
        Knot knot;
        bool good = number(knot.x) && number(knot.y);
        // The width may be missing and then stays 0. Whatever else stands in its place is caught
        // below, as it is no comma.
        if (good) number(knot.width);
        for (blank(); p < end && (*p == '!' || *p == '~'); ++p)
            (*p == '!' ? knot.corner : knot.bare) = true;
        blank();
        if (!good || (p < end && *p != ','))
            throw std::runtime_error("these are no points: \"" + std::string(text) + "\"");
        // A comma after the last point is accepted, since the loop then simply ends.
        if (p < end) ++p;
        result.push_back(knot);
    }
    if (result.size() < 2)
        throw std::runtime_error("a line needs two points: \"" + std::string(text) + "\"");
    return result;
}

std::vector<Knot> mirrored(std::vector<Knot> half) {
    for (size_t i = half.size(); i-- > 0;) {
        // A copy, as push_back may move the elements.
        Knot knot = half[i];
        // For A (0, 0), B (10, 5) bare and C (0, 10), the way from C to the mirrored B is the
        // image of B to C. So C becomes bare and the mirrored B doesn't. A and C lie on the axis
        // and aren't doubled.
        knot.bare = i > 0 && half[i - 1].bare;  // the way back begins where the way there ended
        knot.x = -knot.x;
        if (knot.x != 0)
            half.push_back(knot);
        else if (i > 0)
            half[i].bare = knot.bare;
    }
    return half;
}

Path smoothPath(const std::vector<Knot>& knots, bool closed) {
    Path path;
    bool anyBare = false, drawn = false;
    auto parts = pieces(knots, closed);
    for (size_t i = 0; i < parts.size(); ++i) {
        auto& p = parts[i];
        if (!i) write(path.shape, 'M', {p.from});
        write(path.shape, 'C', {p.handle1, p.handle2, p.to});
        // Piece i is the way that starts at knot i. After a gap the outline needs a new M, or it
        // would run straight on from where it stopped.
        if (knots[i].bare) {
            anyBare = true;
            drawn = false;
            continue;
        }
        if (!drawn) write(path.outline, 'M', {p.from});
        drawn = true;
        write(path.outline, 'C', {p.handle1, p.handle2, p.to});
    }
    if (closed) path.shape += 'Z';
    // The copy includes the Z, by which a closed outline joins up instead of leaving two loose
    // ends.
    if (!anyBare) path.outline = path.shape;
    return path;
}

Path strandPath(const std::vector<Knot>& knots) {
    auto line = samples(knots);
    Path path;
    // Down one side, round the end, back up the other side and round the beginning: each part
    // starts where the one before stopped.
    side(path.shape, line, false);
    cap(path.shape, line.back(), true);
    side(path.shape, line, true);
    cap(path.shape, line.front(), false);
    path.shape += 'Z';
    if (!knots.front().bare && !knots.back().bare) {
        path.outline = path.shape;
        return path;
    }
    side(path.outline, line, false);
    std::string back;
    if (!knots.back().bare) {
        cap(path.outline, line.back(), true);
        side(path.outline, line, true);
    } else {
        // The separate string is empty, so this side begins with M; written to the outline
        // directly, it would be joined by a line across the bare end.
        side(back, line, true);
        path.outline += back;
    }
    if (!knots.front().bare) {
        cap(path.outline, line.front(), false);
        auto& first = line.front();
        // The cap stops one step short of this point. A Z would lead to the latest M instead,
        // which may be at the other end.
        write(path.outline, 'L', {first.point + first.normal * (first.width / 2)});
    }
    return path;
}

std::string penPath(const std::vector<Knot>& knots, double width) {
    auto line = samples(knots);
    // The widths of the knots are replaced. The power below 1 fills the line out early: a quarter
    // of the way along, a width of 10 is already 8.1, not 7.1. Both ends run out to practically
    // nothing, so they need no caps.
    for (auto& s : line)
        s.width = width * std::pow(std::sin(M_PI * std::clamp(s.way, 0.0, 1.0)), 0.6);
    std::string path;
    side(path, line, false);
    side(path, line, true);
    return path + 'Z';
}

}  // namespace art
