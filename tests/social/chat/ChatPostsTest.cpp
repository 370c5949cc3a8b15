/*
 * Feeds ChatPosts with posts, heard lines and moments by hand, with no server and no clock, to see
 * which posts it calls lost after a reconnection. The fixture leaves "a" and "b" unaccounted for;
 * the tests then vary what is told again before judge() decides and takeLost() hands over the
 * result.
 */
#include "social/chat/ChatPosts.h"

#include <gmock/gmock.h>

using game::ChatPosts;
using testing::Optional;

namespace {

// The room has had a line; then two of hers go out, and the connection goes.
struct LostConnection : testing::Test {
    LostConnection() {
        posts.hear("world", 10);
        posts.add("world", "a");
        posts.add("world", "b");
        posts.loseConnection();
        posts.sayHello(20);
        posts.hearAnything(20, 0);
        // Too early for a verdict: 4 after the repeats at 0 leaves both posts open, where 6
        // settles them.
        posts.judge(4);
        EXPECT_EQ(posts.takeLost("world"), std::nullopt);
    }
    void hearOwn(int64_t time, const std::string& message) {
        posts.hear("world", time);
        posts.hearOwn("world", time, message);
    }
    ChatPosts posts;
};

TEST_F(LostConnection, OnlyWhatIsNotToldAgainIsLost) {
    // Time 10 was heard before she posted, so this "b" can't be hers. The "a" at 11 is, and its
    // repeat doesn't stand in for "b".
    hearOwn(10, "b");  // an older one of the same words
    hearOwn(11, "a");
    hearOwn(11, "a");
    posts.judge(6);
    EXPECT_EQ(posts.takeLost("*u2"), std::nullopt);
    EXPECT_THAT(posts.takeLost("world"), Optional(std::string("b")));
    EXPECT_EQ(posts.takeLost("world"), std::nullopt);
}

TEST_F(LostConnection, RepeatsMayTakeTheirTimeAndNewLinesDelayNothing) {
    posts.hear("world", 10);
    posts.hearAnything(10, 4);
    posts.judge(8);
    EXPECT_EQ(posts.takeLost("world"), std::nullopt);
    // A line newer than the hello at 20 doesn't extend the wait: 10 is 6 after the last repeat at
    // 4, though just 2 after this one.
    posts.hearAnything(21, 8);
    posts.judge(10);
    EXPECT_TRUE(posts.takeLost("world"));
}

TEST_F(LostConnection, AServerMayChangeHerWords) {
    posts.hear("world", 10);
    hearOwn(11, "*");
    hearOwn(12, "**");
    posts.judge(6);
    EXPECT_EQ(posts.takeLost("world"), std::nullopt);
}

TEST_F(LostConnection, WhatMayHaveBeenSaidBeforeTheRepeatsIsNotCalledLost) {
    posts.add("*u2", "the first to her");
    posts.loseConnection();
    posts.hear("world", 50);
    posts.judge(6);
    EXPECT_EQ(posts.takeLost("world"), std::nullopt);
    EXPECT_TRUE(posts.takeLost("*u2"));
}

}  // namespace
