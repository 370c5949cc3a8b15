#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "engine/audio/SoundClip.h"
#include "engine/core/Errand.h"

namespace engine {

// A sound on its way; ask it once a frame.
class SoundRequest {
public:
    bool isDone() const { return mIsDone; }
    // Null while it is on its way, and if it couldn't be had.
    SoundClipPtr clip() const { return isDone() ? mClip : nullptr; }
    // Why not; empty if all went well.
    std::string error() const { return isDone() ? mError : ""; }

private:
    std::string mPath, mError;
    SoundClipPtr mClip;
    std::atomic<bool> mIsDone = false;  // from then on the rest stays as it is
    friend class SoundLoader;
};

// Reads and decodes sounds beside the main thread, in the order they were asked for.
class SoundLoader {
public:
    // Gives a file's bytes by its path, or nothing. It is called on the loader's thread.
    using Source = std::function<std::optional<std::string>(const std::string& path)>;
    explicit SoundLoader(Source source);
    ~SoundLoader();

    // Letting go of a request that has not been begun takes it back.
    std::shared_ptr<SoundRequest> load(std::string path);

private:
    struct Job {
        std::weak_ptr<SoundRequest> request;
        std::unique_ptr<Errand> errand = std::make_unique<Errand>();
    };
    void work();
    void fulfil(SoundRequest& request);

    Source mSource;
    std::mutex mMutex;  // guards what follows
    std::condition_variable mNews;
    std::deque<Job> mWaiting;
    bool mIsEnding = false;
    std::thread mThread;
};

}  // namespace engine
