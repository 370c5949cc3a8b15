#include "social/chat/ChatPosts.h"

#include <algorithm>

namespace game {

void ChatPosts::add(const std::string& room, const std::string& message) {
    mPosts.push_back({room, message, mRooms[room].newest});
}

void ChatPosts::hear(const std::string& room, int64_t time) {
    Heard& heard = mRooms[room];
    heard.newest = std::max(heard.newest, time);
    heard.oldest = std::min(heard.oldest, time);
}

// A server may have changed her words; then it is the first that she waits for.
void ChatPosts::hearOwn(const std::string& room, int64_t time, const std::string& message) {
    auto isWaitedFor = [&](const Post& post) { return post.room == room && time > post.after; };
    auto found = std::ranges::find_if(
        mPosts, [&](const Post& post) { return isWaitedFor(post) && post.message == message; });
    if (found == mPosts.end()) found = std::ranges::find_if(mPosts, isWaitedFor);
    if (found == mPosts.end()) return;
    mPosts.erase(found);
    // When it is told again, it stands for no other.
    for (Post& post : mPosts) {
        if (post.room == room) post.after = std::max(post.after, time);
    }
}

void ChatPosts::loseConnection() {
    for (Post& post : mPosts) {
        if (post.state == Post::Sent) post.state = Post::Doubtful;
    }
    for (auto& [name, room] : mRooms) room.oldest = INT64_MAX;
}

void ChatPosts::sayHello(int64_t time) {
    mHello = time;
    mRepeatedAt.reset();
}

// A slow line brings the repeats little by little, a busy room new lines without end.
void ChatPosts::hearAnything(int64_t time, double moment) {
    if (!mRepeatedAt || time < mHello) mRepeatedAt = moment;
}

void ChatPosts::judge(double moment) {
    if (mRepeatedAt && moment - *mRepeatedAt > kPause) endRepeats();
}

// Where so much has been said meanwhile that the repeats begin later, nobody can tell.
void ChatPosts::endRepeats() {
    std::erase_if(mPosts, [&](const Post& post) {
        return post.state == Post::Doubtful && post.after > 0 &&
               mRooms[post.room].oldest > post.after;
    });
    for (Post& post : mPosts) {
        if (post.state == Post::Doubtful) post.state = Post::Lost;
    }
}

std::optional<std::string> ChatPosts::takeLost(const std::string& room) {
    auto found = std::ranges::find_if(
        mPosts, [&](const Post& post) { return post.room == room && post.state == Post::Lost; });
    if (found == mPosts.end()) return std::nullopt;
    std::string message = std::move(found->message);
    mPosts.erase(found);
    return message;
}

}  // namespace game
