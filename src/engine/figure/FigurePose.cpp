// From a figure's tracks to its bones, and from these to what is drawn.
#include "engine/figure/Figure.h"
#include "engine/gfx/Material.h"

namespace engine {
namespace {

using Data = FigureData;

// Paints the shape of a picture in the colour of the corners.
std::shared_ptr<const Material> silhouette() {
    static std::weak_ptr<const Material> place;
    return Material::shared(
        place, "vec4 shade(vec2 uv, vec4 color) { return color * texture(picture, uv).a; }");
}

}  // namespace

float Figure::timeIn(const Entry& entry) const {
    if (!entry.loops) return static_cast<float>(entry.time);
    // A loop of 2 seconds with a phase of 0.618 starts 1.236 in, so at time 1 it stands at 2.236 -
    // 2 = 0.236.
    double ahead = entry.motion->beginsAnywhere ? mPhase * entry.length : 0;
    return static_cast<float>(std::fmod(entry.time + ahead, entry.length));
}

void Figure::poseByTracks(std::vector<float>& pose) const {
    pose.assign(mData->bones.size() * Data::kChannels, 0);
    for (const auto& entries : mTracks) {
        if (entries.empty() || !entries[0].motion) continue;
        float time = timeIn(entries[0]);
        // A higher track comes later and writes over the channels it has curves for; the others
        // keep what lower tracks gave, or zero, which is at rest.
        for (const auto& curve : entries[0].motion->curves) pose[curve.channel] = curve.at(time);
    }
}

void Figure::poseNow() {
    poseByTracks(mPose);
    // This also keeps a mix length of 0 from being divided by. With an infinite one the quotient
    // stays 0 and the whole lag is kept, which is how cleared tracks leave the bones standing.
    if (mMixTime >= mMixLength) return;
    auto left = static_cast<float>(1 - eased(Ease::InOutSine, mMixTime / mMixLength));
    for (size_t i = 0; i < mPose.size(); ++i) mPose[i] += mLag[i] * left;
}

// Whatever happens to the tracks between this and endChange, no bone leaps.
void Figure::beginChange() {
    // The result waits in mPose, so nothing may work out another pose before endChange has read
    // it.
    poseNow();
}

void Figure::endChange(double mix) {
    // First the pose that the changed tracks want, then the way from it to the one held since
    // beginChange, which includes whatever an unfinished mix still added.
    poseByTracks(mLag);
    for (size_t i = 0; i < mLag.size(); ++i) {
        mLag[i] = mPose[i] - mLag[i];
        // Turns go the short way: from 350 to a wanted 10 the lag is 340, which becomes -20, so
        // the bone starts at -10 and comes up to 10.
        if (i % Data::kChannels == Data::Turn) mLag[i] = std::remainder(mLag[i], 360.f);
    }
    mMixTime = 0;
    mMixLength = mix;
}

void Figure::placeBones() {
    poseNow();
    mBones.resize(mData->bones.size());
    const Placing whole{{mFlip.x, 0}, {0, mFlip.y}, {}};
    for (size_t i = 0; i < mBones.size(); ++i) {
        const Data::Bone& bone = mData->bones[i];
        const float* pose = &mPose[i * Data::kChannels];
        const Placing& parent = bone.parent == Data::kNone ? whole : mBones[bone.parent];
        float angle = pose[Data::Turn] * (kPi / 180), cos = std::cos(angle), sin = std::sin(angle);
        Placing& placing = mBones[i];
        placing.x = parent.turn(Vec2{cos, sin} * (1 + pose[Data::Width]));
        placing.y = parent.turn(Vec2{-sin, cos} * (1 + pose[Data::Height]));
        // Points are places on the figure at rest, so the origin is set to make the bone turn
        // about its own place. At (0, 100), turned by 90 degrees with no parent or flip, the
        // origin is (100, 100), and (0, 100) stays where it was.
        placing.origin =
            parent.apply(bone.at + Vec2{pose[Data::X], pose[Data::Y]}) - placing.turn(bone.at);
    }
}

Vec2 Figure::bonePosition(std::string_view name, bool isInFigure) {
    int index = mData ? mData->boneNamed(name) : Data::kNone;
    if (index == Data::kNone) return {};
    placeBones();
    const Data::Bone& bone = mData->bones[index];
    if (isInFigure) return mBones[index].apply(bone.at);
    const float* pose = &mPose[static_cast<size_t>(index) * Data::kChannels];
    Vec2 parent = bone.parent == Data::kNone ? Vec2{} : mData->bones[bone.parent].at;
    // Leaves out the flip and the parent's turn and size: it is the way between the two at rest
    // plus the bone's own shift.
    return bone.at - parent + Vec2{pose[Data::X], pose[Data::Y]};
}

// Finds what each slot shows, and gives their order, unless it is the usual one.
const std::vector<int>* Figure::arrangeSlots() {
    mShown.clear();
    for (const SlotState& slot : mSlots) mShown.push_back(slot.piece);
    const std::vector<int>* order = nullptr;
    for (const auto& entries : mTracks) {
        if (entries.empty() || !entries[0].motion) continue;
        const Entry& entry = entries[0];
        float time = timeIn(entry);
        for (const auto& change : entry.motion->changes) {
            if (change.time > time) break;
            // Changes are gone through from the start each time, so the last one due wins, and a
            // loop that begins again drops back to what lies beneath.
            if (entry.id > mSlots[change.slot].overrules) mShown[change.slot] = change.piece;
        }
        for (const auto& key : entry.motion->orders) {
            if (key.time > time) break;
            order = &key.slots;
        }
    }
    return order;
}

std::string_view Figure::shown(std::string_view slotName) {
    int slot = mData ? mData->slotNamed(slotName) : Data::kNone;
    if (slot == Data::kNone) return {};
    arrangeSlots();
    return mShown[slot] == Data::kNone ? std::string_view() : mData->pieces[mShown[slot]].name;
}

void Figure::onPaint(Painter& painter, const Rect&) {
    if (!mData || !mData->picture) return;
    placeBones();
    const std::vector<int>* order = arrangeSlots();
    mCorners.clear();
    for (size_t i = 0; i < mShown.size(); ++i) {
        int piece = mShown[order ? (*order)[i] : i];
        if (piece == Data::kNone) continue;
        const Data::Cutout& own = mData->skins[mSkin].cutouts[piece];
        addCutout(own.rows.empty() ? mData->skins[0].cutouts[piece] : own);
    }
    if (outlineWidth > 0) paintOutline(painter);
    painter.quads(mCorners, mData->picture->texture.get());
}

void Figure::addCutout(const Data::Cutout& cutout) {
    const Sprite& picture = *mData->picture;
    const Rect &from = cutout.from, &place = cutout.place;
    Vec2 pixel{picture.uv.w / picture.size.x, picture.uv.h / picture.size.y};
    uint32_t tint = color.packed();
    auto corner = [&](const Data::Row& row, float across) -> Vertex {
        Vec2 rest{place.x + place.w * across, row.y};
        Vec2 at = lerp(mBones[row.bone].apply(rest), mBones[row.other].apply(rest), row.share);
        // The picture's pixels count down from the top while places go up. For a place from 0 to
        // 100 and a cutout 50 high at 20, a row at 75 lies 20 + 50 * 25 / 100 = 32.5 pixels down.
        float down = from.y + from.h * (place.top() - row.y) / place.h;
        return {at.x, at.y, picture.uv.x + (from.x + from.w * across) * pixel.x,
                picture.uv.top() - down * pixel.y, tint};
    };
    // Two neighbouring rows make one quad, so a cutout without rows adds none.
    for (size_t i = 1; i < cutout.rows.size(); ++i) {
        const Data::Row &above = cutout.rows[i - 1], &below = cutout.rows[i];
        mCorners.insert(mCorners.end(),
                        {corner(below, 0), corner(below, 1), corner(above, 1), corner(above, 0)});
    }
}

// The whole figure's shape, a little to every side, behind all of its pieces.
void Figure::paintOutline(Painter& painter) {
    constexpr int kSides = 12;
    if (!mSilhouette) mSilhouette = silhouette();
    uint32_t ink = outlineColor.withAlpha(outlineColor.a * color.a).packed();
    mOutline.clear();
    for (int side = 0; side < kSides; ++side) {
        float angle = static_cast<float>(side) * (2 * kPi / kSides);
        Vec2 away = Vec2{std::cos(angle), std::sin(angle)} * outlineWidth;
        for (const Vertex& v : mCorners)
            mOutline.push_back({v.x + away.x, v.y + away.y, v.u, v.v, ink});
    }
    painter.setMaterial(mSilhouette.get());
    painter.quads(mOutline, mData->picture->texture.get());
    // onPaint draws the pieces next, and they mustn't come out as silhouettes.
    painter.setMaterial(nullptr);
}

}  // namespace engine
