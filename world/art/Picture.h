#pragma once

#include <memory>
#include <string>

typedef struct _cairo_surface cairo_surface_t;

namespace art {

// A drawn picture.
class Picture {
public:
    Picture(int width, int height);
    static Picture load(const std::string& path);  // a PNG; throws when it can't be read

    int width() const;
    int height() const;

    // Draws the SVG into this place. Pictures that it names lie below the folder. Throws when it is
    // no SVG.
    void draw(const std::string& svg, double x, double y, double width, double height,
              const std::string& folder = {});
    void draw(const Picture& picture, double x, double y, double width, double height);

    // The smallest rectangle that holds everything drawn.
    struct Box {
        int x, y, width, height;
    };
    Box used() const;
    Picture cut(const Box& box) const;

    // A PNG; its folders are made. Throws when it can't be written.
    void save(const std::string& path) const;

private:
    std::shared_ptr<cairo_surface_t> mSurface;
};

}  // namespace art
