/*
 * Reads and decodes pictures on worker threads and makes textures of them at the start of a frame.
 * load() puts a Job into `waiting`; work() takes it, decodes it without holding the mutex and puts
 * it into `done`; onFrameStart() makes the texture in keep() and answers every request that joined
 * the job. `kept` remembers textures by path without owning them, so that find() can share those
 * still in use. It isn't covered by the mutex: find(), load(), loadNow(), decodeNow() and
 * onFrameStart() all belong on one thread, that of the OpenGL context.
 */
#include "engine/gfx/Pictures.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/Errand.h"
#include "engine/core/Log.h"
#include "engine/gfx/Atlas.h"
#include "engine/gfx/Gl.h"
#include "engine/gfx/Texture.h"

namespace engine {
namespace {

constexpr size_t kThreads = 3;
// What goes to the graphics card in one frame: one picture as large as the screen, or many small
// ones.
constexpr size_t kPixelsPerFrame = 2 << 20;
// Larger ones would leave much of an atlas page empty.
constexpr size_t kMostPixelsShared = 400 * 400;

// One file on its way, for all who asked for it.
struct Job {
    struct Wish {
        // Weak, so that dropping the request is all it takes to withdraw the wish.
        std::weak_ptr<PictureRequest> request;
        Border border;
    };
    std::string path;
    std::optional<std::string> bytes;  // those that have been read already
    std::vector<Wish> wishes;
    std::optional<Bitmap> bitmap;
    int rowsAbove = 0, rowsBelow = 0;  // clear ones, which the bitmap has lost
    std::vector<uint32_t> room;        // see makeRoom()
    std::string error;
    std::optional<Errand> errand;  // while it waits or is worked on

    // Needs the mutex while the job is in `jobs`, since load() may add a wish at any time.
    bool isWanted() const {
        return std::any_of(wishes.begin(), wishes.end(),
                           [](const Wish& wish) { return !wish.request.expired(); });
    }
};
using JobPtr = std::shared_ptr<Job>;

// A layer of scenery is mostly empty. One clear row stays at either end, and a texture repeats that
// beyond its edge.
void dropClearRows(Job& job) {
    Bitmap& bitmap = *job.bitmap;
    std::vector<uint32_t>& pixels = bitmap.pixels;
    // Counts the clear pixels from one end and keeps one of the whole rows among them: with a
    // width of 500 and the first visible pixel at 2600, five rows are clear and four can go.
    auto spareRows = [&](auto from, auto to) {
        auto clear = std::find_if(from, to, [](uint32_t pixel) { return pixel != 0; }) - from;
        return std::max(0, static_cast<int>(clear / bitmap.width) - 1);
    };
    int above = spareRows(pixels.begin(), pixels.end());
    int below = spareRows(pixels.rbegin(), pixels.rend());
    int left = bitmap.height - above - below;
    // Worth it only when at least a quarter of the rows goes: of 1000, no more than 750 may be
    // left. A wholly clear picture counts its rows from both ends, which makes `left` less than 1,
    // and stays as it is.
    if (left < 1 || left > bitmap.height * 3 / 4) return;
    pixels.erase(pixels.end() - below * bitmap.width, pixels.end());
    pixels.erase(pixels.begin(), pixels.begin() + above * bitmap.width);
    bitmap.height = left;
    job.rowsAbove = above;
    job.rowsBelow = below;
}

// A software driver keeps textures in our heap, where touching fresh memory takes far longer than
// filling it. So the worker touches as much as the driver will ask for, to be freed just before.
void makeRoom(Job& job) {
    constexpr size_t kTile = 64;
    if (!job.bitmap || job.bitmap->pixels.size() <= kMostPixelsShared) return;
    // resize() writes a zero to every element, and that is what touches the memory.
    job.room.resize((job.bitmap->width + kTile) * (job.bitmap->height + kTile));
}

// A picture that somebody still holds, or held not long ago.
struct Kept {
    std::weak_ptr<Texture> texture;
    Rect uv;
    Vec2 size;
};

}  // namespace

struct Pictures::Data {
    Source source;
    Atlas& atlas;
    std::map<std::string, Kept> kept;
    size_t tidyAt = 256;
    std::set<std::string> failed;  // said once

    std::mutex mutex;  // for all below, and for the wishes of jobs
    std::condition_variable wakeUp;
    std::map<std::string, JobPtr> jobs;
    std::deque<JobPtr> waiting, done;
    bool isEnding = false;
    std::vector<std::thread> threads;
    // Asked before the workers start, and constant, so they may read it without the mutex.
    const bool isSoftware = gl::needDevice().isSoftware;

    void enqueue(const JobPtr& job);
    void work();
    void decode(Job& job) const;
    SpritePtr find(const std::string& path, const Border& border) const;
    SpritePtr keep(const Job& job, const Border& border);
    void report(const Job& job);
};

Pictures::Pictures(Source source, Atlas& atlas)
    : mData(new Data{std::move(source), atlas, {}, 256, {}, {}, {}, {}, {}, {}, false, {}}) {
    for (size_t i = 0; i < kThreads; ++i) mData->threads.emplace_back([this] { mData->work(); });
}

Pictures::~Pictures() {
    {
        std::lock_guard lock(mData->mutex);
        // Set under the mutex: otherwise a worker that has just found nothing to do, but doesn't
        // sleep yet, would miss the wake-up and join() would wait forever. Jobs still waiting are
        // left undone; one being decoded is finished first.
        mData->isEnding = true;
    }
    mData->wakeUp.notify_all();
    Errand::Hurry hurry;
    for (std::thread& thread : mData->threads) thread.join();
}

void Pictures::Data::enqueue(const JobPtr& job) {
    // To be called with the mutex held. The errand has to be there before a worker can take the
    // job, because work() uses it without checking.
    job->errand.emplace();
    waiting.push_back(job);
    wakeUp.notify_one();
}

void Pictures::Data::work() {
    std::unique_lock lock(mutex);
    for (;;) {
        wakeUp.wait(lock, [this] { return isEnding || !waiting.empty(); });
        if (isEnding) return;
        JobPtr job = waiting.front();
        waiting.pop_front();
        lock.unlock();
        job->errand->awaitTurn();
        lock.lock();
        // Asked only now, as the wish may have been withdrawn while the job waited for its turn. A
        // job that is skipped goes on to `done` with neither bitmap nor error, by which
        // onFrameStart() knows it.
        if (job->isWanted()) {
            lock.unlock();
            decode(*job);
            if (isSoftware) makeRoom(*job);
            lock.lock();
        }
        job->errand.reset();
        done.push_back(std::move(job));
    }
}

void Pictures::Data::decode(Job& job) const {
    try {
        // Bytes that were handed on spare a second reading. Taken out of the job, they are freed
        // when decoding ends and don't wait for the next frame with it.
        auto handed = std::exchange(job.bytes, {});
        if (auto bytes = handed ? std::move(handed) : source(job.path)) {
            job.bitmap = decodePicture(*bytes, job.error);
            if (job.bitmap && job.bitmap->pixels.size() > kMostPixelsShared) dropClearRows(job);
        } else {
            job.error = "there is no such file";
        }
    } catch (const std::exception& failure) {
        // An exception that left a worker's thread would end the whole program, so it becomes the
        // job's error.
        job.error = failure.what();
    }
}

void Pictures::Data::report(const Job& job) {
    if (failed.insert(job.path).second) logError("picture ", job.path, ": ", job.error);
}

SpritePtr Pictures::Data::find(const std::string& path, const Border& border) const {
    auto found = kept.find(path);
    if (found == kept.end()) return nullptr;
    auto texture = found->second.texture.lock();
    if (!texture) return nullptr;
    // Each caller gets a sprite of its own, since borders may differ while the texture is shared.
    return std::make_shared<Sprite>(Sprite{texture, found->second.uv, found->second.size, border});
}

SpritePtr Pictures::Data::keep(const Job& job, const Border& border) {
    const Bitmap& bitmap = *job.bitmap;
    Sprite sprite{nullptr, {0, 0, 1, 1}, {}, border};
    int dropped = job.rowsAbove + job.rowsBelow;
    // With rows dropped, uv reaches beyond the texture's edge. On an atlas page that would show
    // the neighbours, so such a picture gets its own texture, however few pixels are left.
    bool isShared = bitmap.pixels.size() <= kMostPixelsShared && dropped == 0;
    if (SpritePtr small =
            isShared ? atlas.add(bitmap.pixels, bitmap.width, bitmap.height) : nullptr) {
        sprite = *small;
        sprite.border = border;
    } else {
        sprite.texture = std::make_shared<Texture>(bitmap);
        Vec2 stored = sprite.texture->size();
        sprite.size = {stored.x, stored.y + static_cast<float>(dropped)};
        // The sprite keeps the size of the file, and uv reaches over the rows that were dropped.
        // Of 1000 rows with 300 gone above and 200 below, 500 are stored: v starts at -200 / 500 =
        // -0.4 and spans 1000 / 500 = 2, up to 1.6.
        sprite.uv = {0, static_cast<float>(-job.rowsBelow) / stored.y, 1, sprite.size.y / stored.y};
    }
    kept[job.path] = {sprite.texture, sprite.uv, sprite.size};
    if (kept.size() > tidyAt) {
        std::erase_if(kept, [](const auto& entry) { return entry.second.texture.expired(); });
        // Waiting for twice the number that survived keeps the sweeps rare: with 300 left, the
        // next comes after 600.
        tidyAt = std::max<size_t>(256, kept.size() * 2);
    }
    return std::make_shared<Sprite>(std::move(sprite));
}

SpritePtr Pictures::find(const std::string& path, const Border& border) const {
    return mData->find(path, border);
}

std::shared_ptr<const PictureRequest> Pictures::load(const std::string& path, Border border,
                                                     std::optional<std::string> bytes) {
    auto request = std::make_shared<PictureRequest>();
    if ((request->mSprite = mData->find(path, border))) {
        request->mIsDone = true;
        return request;
    }
    std::lock_guard lock(mData->mutex);
    // Later requests for a path join its job, whatever stage that is in, and their bytes aren't
    // needed then.
    JobPtr& job = mData->jobs[path];
    if (!job) {
        job = std::make_shared<Job>();
        job->path = path;
        job->bytes = std::move(bytes);
        mData->enqueue(job);
    }
    // The job is already queued, but the mutex is still held, so no worker can find it without a
    // wish.
    job->wishes.push_back({request, border});
    return request;
}

SpritePtr Pictures::loadNow(const std::string& path, Border border) {
    if (SpritePtr known = mData->find(path, border)) return known;
    // Goes past the queue. If a job for the same path is under way, it runs on, and onFrameStart()
    // then finds this texture and makes no second one.
    Job job;
    job.path = path;
    mData->decode(job);
    if (job.bitmap) return mData->keep(job, border);
    mData->report(job);
    return nullptr;
}

SpritePtr Pictures::decodeNow(const std::string& name, std::string_view bytes,
                              const Border& border) {
    // `kept` isn't asked first: new bytes under a known name make a new picture, which later calls
    // of find() get, while sprites given out earlier keep the old one.
    Job job;
    job.path = name;
    job.bitmap = decodePicture(bytes, job.error);
    if (job.bitmap) return mData->keep(job, border);
    mData->report(job);
    return nullptr;
}

void Pictures::onFrameStart(const Tick&) {
    for (size_t pixels = 0;;) {
        JobPtr job;
        {
            std::lock_guard lock(mData->mutex);
            if (mData->done.empty()) return;
            const auto& next = mData->done.front()->bitmap;
            // The first picture of a frame goes through whatever its size, or one above the limit
            // would never come. After that the limit of 2097152 holds: with 1500000 pixels done,
            // one of 1000000 waits for the next frame.
            if (pixels > 0 && next && pixels + next->pixels.size() > kPixelsPerFrame) return;
            job = std::move(mData->done.front());
            mData->done.pop_front();
            if (job->isWanted() && !job->bitmap && job->error.empty()) {
                // Given up before its turn came, and asked for again since.
                mData->enqueue(job);
                continue;
            }
            // Nobody else can reach the job from here on, so its wishes are read below without the
            // mutex.
            mData->jobs.erase(job->path);
        }
        // Assigning an empty vector gives the memory back; clear() would hold on to it.
        job->room = std::vector<uint32_t>();
        if (!job->error.empty()) mData->report(*job);
        for (const Job::Wish& wish : job->wishes) {
            auto request = wish.request.lock();
            if (!request) continue;
            request->mError = job->error;
            // The first wish makes the texture, and the others find it, each with its own border.
            // So its pixels count once.
            if (job->bitmap && !(request->mSprite = mData->find(job->path, wish.border))) {
                request->mSprite = mData->keep(*job, wish.border);
                pixels += job->bitmap->pixels.size();
            }
            request->mIsDone = true;
        }
    }
}

}  // namespace engine
