/*
 * Searches what a stage shows for things a player would notice as broken: texts that overflow or
 * are cut off, ids in place of texts, pictures that failed to load, cut faces and buttons outside
 * the safe area. findFlaws() goes through the shown objects and makes a Look for each, whose
 * checks measure in pixels and add to one shared list. What scrolling can bring into view is
 * mostly forgiven, which isScrolled() decides from the object's parents.
 */
#include "engine/pilot/Flaws.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/text/MissingTexts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

constexpr float kFaintest = 0.02f;  // an opacity below which nobody sees a thing
constexpr float kHair = 2;          // what rounding may add to a length

template <class T>
T* activeOn(const Object& object) {
    // Null stands for both a missing component and an inactive one.
    T* component = object.get<T>();
    return component && component->isActive() ? component : nullptr;
}

// A finger can move what is below it along that way: it is a list, a pager or a scroll view.
bool scrolls(const Object& object, Vec2 way) {
    return std::ranges::any_of(object.components(), [&](const auto& component) {
        auto* target = dynamic_cast<const TouchTarget*>(component.get());
        return target && target->wantsDrag(way);
    });
}

// Below something that scrolls and shows only a part of what it holds.
bool isScrolled(const Object& object, Vec2 way) {
    bool isClipped = false;
    for (const Object* above = object.parent(); above; above = above->parent()) {
        // Going outwards, a clip counts if it is on the scrolling object itself or further in. One
        // that lies only outside the scrolling object doesn't make it count.
        isClipped = isClipped || activeOn<Clip>(*above);
        if (isClipped && scrolls(*above, way)) return true;
    }
    return false;
}

// A label that was given no width or height hangs on a point, and has the room of what it is in.
Vec2 roomOf(const Object& object) {
    // Each side is looked up by itself: a label of 0 x 40 in a parent of 300 x 0, in turn within
    // 500 x 800, has room for 300 x 40. An object without a parent keeps its size, zeros included.
    Vec2 size = object.size();
    if (!object.parent() || (size.x != 0 && size.y != 0)) return size;
    Vec2 around = roomOf(*object.parent());
    return {size.x != 0 ? size.x : around.x, size.y != 0 ? size.y : around.y};
}

// Written as ids are, and as no word is: SHOP_TITLE.
bool looksLikeId(const std::string& text) {
    // The underscore sets ids apart from words in capitals such as "OK", and the first character
    // must be a letter, so "2_X" is none. An empty text fails at the underscore, before front()
    // would need a character.
    return text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_") == text.npos &&
           text.find('_') != text.npos && text.front() >= 'A' && text.front() <= 'Z';
}

// Looks at one object as it is shown.
class Look {
public:
    Look(const Stage& stage, const Shown& shown, std::vector<Flaw>& flaws)
        : mStage(stage), mShown(shown), mObject(*shown.object), mFlaws(flaws) {}

    void atLabel(const Label& label) {
        // The opacities multiply: 0.1 in the label and 0.1 from the object give 0.01, which is too
        // faint to judge.
        if (label.text().empty() || label.alpha() * mShown.alpha < kFaintest) return;
        const Rect& rect = mShown.rect;
        const TextLayout& layout = label.layout(rect.size());
        Vec2 size = layout.size(), corner = layout.placeIn(rect, label.down);
        // A line is higher than its letters.
        float spare = std::clamp((label.style().lineSpacing - 1) * label.style().size, 0.f, size.y);
        // Half of the spare height comes off above and half below. At size 40 with a line spacing
        // of 1.2 that is 8 in all, 4 on each side, so empty space beyond an edge isn't taken for
        // cut letters.
        Rect letters{corner.x, corner.y - size.y + spare / 2, size.x, size.y - spare};
        Rect all = inPixels(letters), seen = seenOf(all);
        // A text wholly out of sight is no flaw; one partly in sight goes on to the checks.
        if (seen.w <= 0 || seen.h <= 0) return;

        // Before the return for running labels: their ids are still reported, but their extent
        // isn't measured.
        atText(label.text());
        if (label.isRunning) return;
        Vec2 room = roomOf(mObject);
        // Compared in the object's own units, while the cut below is measured in pixels. A text
        // too large for its room is reported for that alone, even if it is cut off as well.
        if (letters.w > room.x + kHair || letters.h > room.y + kHair) {
            note("the text \"", layout.text(), "\" of ", std::lround(letters.w), " x ",
                 std::lround(letters.h), " leaves its rectangle of ", std::lround(room.x), " x ",
                 std::lround(room.y));
        } else if ((seen.w < all.w - kHair && !isScrolled(mObject, {1, 0})) ||
                   (seen.h < all.h - kHair && !isScrolled(mObject, {0, 1}))) {
            note("the text \"", layout.text(), "\" is cut off");
        }
    }

    void atField(const InputField& field) {
        // The placeholder shows only while the field is empty. What was typed into it isn't
        // examined.
        if (field.text().empty() && !field.placeholder.empty() && isSeen())
            atText(field.placeholder);
    }

    void atImage(const Image& image) {
        // With a sprite present there is something to show, so an earlier failure doesn't matter.
        if (image.sprite || image.failedPicture.empty()) return;
        if (image.alpha() * mShown.alpha < kFaintest || !isSeen()) return;
        note("the picture ", image.failedPicture, " failed to load");
    }

    // What lies over it doesn't count, nor does a page beside the one that shows.
    void atFace(const Image& image, const Rect& share) {
        if (!image.sprite || image.alpha() * mShown.alpha < kFaintest) return;
        Rect girl = image.placeIn(mShown.rect);
        // The share is in fractions of the placed picture: with the picture at x 100 and 200 wide,
        // a share of x 0.25 and w 0.5 puts the face at 150, 100 wide.
        Rect face = inPixels({girl.x + share.x * girl.w, girl.y + share.y * girl.h,
                              share.w * girl.w, share.h * girl.h});
        Rect frame{0, 0, mStage.screen.x, mStage.screen.y};
        bool movesAcross = isScrolled(mObject, {1, 0}), movesUp = isScrolled(mObject, {0, 1});
        // Without scrolling, only the screen's edges count as cutting. Within something that
        // scrolls, the frame shrinks to what the clips leave.
        if (movesAcross || movesUp) frame = unclipped(frame);
        Rect seen = intersection(face, frame);
        bool isCutAcross = seen.w < face.w - kHair, isCutUp = seen.h < face.h - kHair;
        // A cut along the way it scrolls is forgiven, one across it is not. In a sideways pager, a
        // face cut at the top is reported only if some of its width shows, which passes over the
        // neighbouring pages.
        if (movesAcross ? isCutUp && seen.w > 0 : movesUp ? isCutAcross : isCutAcross || isCutUp)
            note("the face is cut off");
    }

    // One that has left the window altogether counts, too: nobody can reach it.
    void atButton(const Rect& safeArea) {
        // Only clips are applied here, not the screen's edges: a button hidden entirely by a clip
        // is passed over, but one beyond the window is judged.
        Rect place = inPixels(mShown.rect), left = unclipped(place);
        if (left.w <= 0 || left.h <= 0 || safeArea.contains(place.center())) return;
        if (isScrolled(mObject, {1, 0}) || isScrolled(mObject, {0, 1})) return;
        note("the button's middle, at pixel ", std::lround(place.center().x), " ",
             std::lround(place.center().y), ", is outside the safe area");
    }

private:
    void atText(const std::string& text) {
        // A text that is an id as a whole is reported as it stands; otherwise missingTextIn()
        // looks for one within it.
        std::string id = looksLikeId(text) ? text : missingTextIn(text);
        if (!id.empty()) note("the id ", id, " shows in place of its text");
    }
    template <class... Parts>
    void note(const Parts&... parts) {
        // The flaw keeps a pointer to the object, so describe() may be called only while the
        // object exists.
        mFlaws.push_back({&mObject, text(parts...)});
    }

    Rect inPixels(const Rect& rect) const { return mStage.toPixels(mShown, rect); }
    Rect unclipped(const Rect& pixels) const { return mStage.unclipped(mShown, pixels); }
    Rect seenOf(const Rect& pixels) const {
        return intersection(unclipped(pixels), {0, 0, mStage.screen.x, mStage.screen.y});
    }
    bool isSeen() const {
        Rect seen = seenOf(inPixels(mShown.rect));
        return seen.w > 0 && seen.h > 0;
    }

    const Stage& mStage;
    const Shown& mShown;
    const Object& mObject;
    std::vector<Flaw>& mFlaws;
};

}  // namespace

// Names from below the root down to the object, such as "shop/[2]" for an unnamed child with
// sibling index 2. The root itself is left out, so its own path is empty.
std::string pathOf(const Object& object) {
    std::string path;
    for (const Object* part = &object; part->parent(); part = part->parent()) {
        std::string name = part->name.empty() ? text("[", part->siblingIndex(), "]") : part->name;
        path = path.empty() ? name : name + "/" + path;
    }
    return path;
}

std::string Flaw::describe() const {
    return pathOf(*object) + ": " + what;
}

std::vector<Flaw> findFlaws(const Stage& stage, const Rect& safeArea, const FindFace& findFace) {
    std::vector<Flaw> flaws;
    for (const Shown& shown : stage.shown()) {
        // Skips what is too faint as a whole or has no camera to show it, before a component is
        // looked at.
        if (shown.alpha < kFaintest || !stage.cameraOf(shown)) continue;
        const Object& object = *shown.object;
        Look look(stage, shown, flaws);
        if (auto* label = activeOn<Label>(object)) look.atLabel(*label);
        if (auto* field = activeOn<InputField>(object)) look.atField(*field);
        if (auto* image = activeOn<Image>(object)) {
            look.atImage(*image);
            // Without a findFace, or if it finds none, the picture isn't checked for a face.
            std::optional<Rect> face = findFace ? findFace(object) : std::nullopt;
            if (face) look.atFace(*image, *face);
        }
        // get() instead of activeOn(): a button that is inactive at the moment has its place
        // checked, too.
        if (object.get<Button>() || object.get<Toggle>()) look.atButton(safeArea);
    }
    return flaws;
}

}  // namespace engine
