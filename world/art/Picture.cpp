/*
 * Wraps a cairo image surface: SVG text goes in through librsvg, other pictures through cairo, and
 * PNG files are read and written. Cairo reports failure by a status instead of a null surface, so
 * making, loading and saving each check it and throw. The surface is shared, so a copied Picture
 * shows the same pixels, and drawing on one changes the other.
 */
#include "art/Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace art {

namespace {

using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Context contextOf(cairo_surface_t* surface) {
    return {cairo_create(surface), cairo_destroy};
}

// Whoever paints them leaves out what isn't there.
void checkPicturesIn(const std::string& svg, const std::string& folder) {
    constexpr std::string_view kTag = "<image", kFile = "href=\"";
    for (size_t at = 0; (at = svg.find(kTag, at)) != svg.npos;) {
        std::string tag = svg.substr(at, svg.find('>', at) - at);
        at += tag.size();
        size_t begin = tag.find(kFile);
        if (begin == tag.npos) throw std::runtime_error("it names no picture: " + tag);
        begin += kFile.size();
        std::string file = tag.substr(begin, tag.find('"', begin) - begin);
        // A data: address holds the picture itself and needs no file.
        if (!file.starts_with("data:") && !std::filesystem::exists(folder + "/" + file))
            throw std::runtime_error("there is no picture " + folder + "/" + file);
    }
}

}  // namespace

Picture::Picture(int width, int height)
    : mSurface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
               cairo_surface_destroy) {
    if (cairo_surface_status(mSurface.get()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("a picture of " + std::to_string(width) + " x " +
                                 std::to_string(height) + " can't be made");
}

Picture Picture::load(const std::string& path) {
    Picture picture(0, 0);
    picture.mSurface.reset(cairo_image_surface_create_from_png(path.c_str()),
                           cairo_surface_destroy);
    if (cairo_surface_status(picture.mSurface.get()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(path + " can't be read");
    return picture;
}

int Picture::width() const {
    return cairo_image_surface_get_width(mSurface.get());
}
int Picture::height() const {
    return cairo_image_surface_get_height(mSurface.get());
}

void Picture::draw(const std::string& svg, double x, double y, double width, double height,
                   const std::string& folder) {
    checkPicturesIn(svg, folder);
    GError* error = nullptr;
    // The stream reads svg in place without a copy; that works because the handle has finished
    // reading before this function returns.
    std::unique_ptr<GInputStream, decltype(&g_object_unref)> stream(
        g_memory_input_stream_new_from_data(svg.data(), static_cast<gssize>(svg.size()), nullptr),
        g_object_unref);
    // The file drawing.svg need not exist: only its folder matters, as names in the SVG are
    // resolved against it.
    std::unique_ptr<GFile, decltype(&g_object_unref)> base(
        g_file_new_for_path((folder + "/drawing.svg").c_str()), g_object_unref);
    std::unique_ptr<RsvgHandle, void (*)(RsvgHandle*)> handle(
        rsvg_handle_new_from_stream_sync(stream.get(), folder.empty() ? nullptr : base.get(),
                                         RSVG_HANDLE_FLAGS_NONE, nullptr, &error),
        [](RsvgHandle* made) { g_object_unref(made); });
    RsvgRectangle place{x, y, width, height};
    // Either step may set the error; without a handle nothing is drawn. The message is copied
    // before the error is freed.
    if (!handle || !rsvg_handle_render_document(handle.get(), contextOf(mSurface.get()).get(),
                                                &place, &error)) {
        std::string reason = error ? error->message : "it can't be drawn";
        g_clear_error(&error);
        throw std::runtime_error("a drawing is no good SVG: " + reason);
    }
}

void Picture::draw(const Picture& picture, double x, double y, double width, double height) {
    auto context = contextOf(mSurface.get());
    // Moving before scaling keeps x and y in pixels of this picture. A source 200 wide drawn 100
    // wide is scaled by 0.5.
    cairo_translate(context.get(), x, y);
    cairo_scale(context.get(), width / picture.width(), height / picture.height());
    cairo_set_source_surface(context.get(), picture.mSurface.get(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(context.get()), CAIRO_FILTER_GOOD);
    cairo_paint(context.get());
}

Picture::Box Picture::used() const {
    // Cairo may hold back drawing; the flush brings it into the bytes read below.
    cairo_surface_flush(mSurface.get());
    auto bytes = cairo_image_surface_get_data(mSurface.get());
    int stride = cairo_image_surface_get_stride(mSurface.get());
    // The edges start inside out, so a picture with nothing drawn leaves right at 0 and gives the
    // empty box.
    int left = width(), top = height(), right = 0, bottom = 0;
    for (int y = 0; y < height(); ++y) {
        auto row = reinterpret_cast<const uint32_t*>(bytes + static_cast<size_t>(y) * stride);
        for (int x = 0; x < width(); ++x) {
            // Alpha is the top byte of a pixel, and the faintest trace counts as drawn. Right and
            // bottom lie one past the last pixel: a lone one at (3, 5) gives the box 3, 5, 1, 1.
            if (!(row[x] >> 24)) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    return right > left ? Box{left, top, right - left, bottom - top} : Box{0, 0, 0, 0};
}

Picture Picture::cut(const Box& box) const {
    Picture result(box.width, box.height);
    // Draws everything at its own size, shifted; what falls outside the new picture is cut off,
    // and where the box reaches beyond the old one it stays transparent.
    result.draw(*this, -box.x, -box.y, width(), height());
    return result;
}

void Picture::save(const std::string& path) const {
    // Made absolute first, because a bare file name has no parent folder to create.
    std::filesystem::create_directories(std::filesystem::absolute(path).parent_path());
    if (auto status = cairo_surface_write_to_png(mSurface.get(), path.c_str());
        status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(path + " can't be written: " + cairo_status_to_string(status));
}

}  // namespace art
