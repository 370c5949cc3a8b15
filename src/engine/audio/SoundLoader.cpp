/*
 * Hands paths from load() through a locked queue to one thread, which reads and decodes them and
 * leaves the result in the request. The queue holds requests weakly, so the caller's hold alone
 * keeps a waiting one wanted.
 */
#include "engine/audio/SoundLoader.h"

#include "engine/core/Log.h"

namespace engine {

SoundLoader::SoundLoader(Source source) : mSource(std::move(source)), mThread([this] { work(); }) {}

SoundLoader::~SoundLoader() {
    {
        // Under the lock, or the thread could miss the news between its check and its sleep. Jobs
        // still waiting are dropped, and their requests never get done.
        std::lock_guard lock(mMutex);
        mIsEnding = true;
    }
    mNews.notify_one();
    Errand::Hurry hurry;
    mThread.join();
}

std::shared_ptr<SoundRequest> SoundLoader::load(std::string path) {
    auto request = std::make_shared<SoundRequest>();
    request->mPath = std::move(path);
    {
        std::lock_guard lock(mMutex);
        mWaiting.push_back({request});
    }
    mNews.notify_one();
    return request;
}

void SoundLoader::work() {
    while (true) {
        std::unique_lock lock(mMutex);
        mNews.wait(lock, [this] { return mIsEnding || !mWaiting.empty(); });
        if (mIsEnding) return;
        Job job = std::move(mWaiting.front());
        mWaiting.pop_front();
        // load() must not wait for a whole decoding.
        lock.unlock();
        job.errand->awaitTurn();
        // Asked only after the turn has come, so that a request dropped meanwhile costs no
        // reading.
        if (auto request = job.request.lock()) fulfil(*request);
    }
}

void SoundLoader::fulfil(SoundRequest& request) {
    try {
        if (auto file = mSource(request.mPath)) {
            request.mClip = decodeSound(*file, request.mError);
        } else {
            request.mError = "there is no such file";
        }
    } catch (const std::exception& e) {
        request.mError = e.what();
    }
    if (!request.mClip) logWarning("sound ", request.mPath, ": ", request.mError);
    // Last of all: whoever sees it true may read clip and error without a lock.
    request.mIsDone = true;
}

}  // namespace engine
