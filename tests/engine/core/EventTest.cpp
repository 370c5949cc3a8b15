/*
 * Checks the rules for subscribing, ending and failing while an event is being delivered.
 * Subscriptions last as long as the Bag they were put in, so the tests clear bags at awkward
 * moments, often inside a receiver, and read the order of calls from a list.
 */
#include "engine/core/Broker.h"
#include "engine/core/Log.h"
#include "engine/core/Property.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {
struct Answer {
    int number;
};
}  // namespace

TEST(Broker, DeliversAtOnceToThoseSubscribedWhenItWasPublished) {
    Broker broker;
    Bag bag, second;
    std::vector<std::string> log;
    broker.onFirst<Answer>(bag, [&](const Answer& a) {
        log.push_back("first " + std::to_string(a.number));
        // Asks the next question inside the answer: this answer must not reach it.
        broker.onFirst<Answer>(
            bag, [&](const Answer& b) { log.push_back("next " + std::to_string(b.number)); });
        // Both clauses of the rule meet here: a receiver added during delivery must wait for the
        // next event, and one that was ended during it is not called, though it was subscribed at
        // publishing.
        second.clear();
    });
    broker.on<Answer>(second, [&](const Answer&) { log.push_back("ended meanwhile"); });
    broker.on<Answer>(bag, [&](const Answer&) { log.push_back("always"); });
    broker.publish(Answer{1});
    EXPECT_THAT(log, ElementsAre("first 1", "always"));
    broker.publish(Answer{2});
    // "next" comes after "always" since it subscribed later, and "first" is gone after its one
    // call.
    EXPECT_THAT(log, ElementsAre("first 1", "always", "always", "next 2"));
    bag.clear();
    broker.publish(Answer{3});
    EXPECT_EQ(log.size(), 4u);
}

TEST(Broker, AFailingReceiverDoesNotStopTheOthers) {
    std::vector<std::string> heard;
    LogListener listener([&](LogLevel, const std::string& line) { heard.push_back(line); });
    Broker broker;
    Bag bag;
    int calls = 0;
    broker.on<Answer>(bag, [](const Answer&) { throw std::runtime_error("oh"); });
    broker.on<Answer>(bag, [&](const Answer&) { ++calls; });
    broker.publish(Answer{1});
    EXPECT_EQ(calls, 1);
    // The exception is caught and logged once; it reaches neither the publisher nor the second
    // receiver.
    EXPECT_EQ(heard.size(), 1u);
}

TEST(Property, GivesItsValueOnSubscribingAndThenOnlyChanges) {
    Property<int> gold(5);
    Bag bag;
    std::vector<int> seen;
    gold.on(bag, [&](int v) { seen.push_back(v); });
    gold.set(5);
    gold.set(7);
    EXPECT_THAT(seen, ElementsAre(5, 7));

    Bag once;
    // The receiver ends its own subscription inside the very first call, made while on() is still
    // running. It must stay ended, or set(8) would also add -8.
    gold.on(once, [&](int v) {
        seen.push_back(-v);
        once.clear();
    });
    gold.set(8);
    EXPECT_THAT(seen, ElementsAre(5, 7, -7, 8));
}

TEST(Bag, EndsWhatIsAddedWhileItEnds) {
    Bag bag;
    std::vector<int> ended;
    bag.onEnd([&] {
        ended.push_back(1);
        // Added while the bag is being cleared, this runs in the same clear, after those already
        // waiting.
        bag.onEnd([&] { ended.push_back(3); });
    });
    bag.onEnd([&] { ended.push_back(2); });
    bag.clear();
    EXPECT_THAT(ended, ElementsAre(1, 2, 3));
    EXPECT_TRUE(bag.isEmpty());
}

TEST(Log, HooksHearBesideTheListenerButNotEachOther) {
    std::vector<std::string> listened, hooked;
    LogListener listener([&](LogLevel, const std::string& line) { listened.push_back(line); });
    {
        LogHook hook([&](LogLevel level, const std::string& line) {
            EXPECT_EQ(level, LogLevel::Exception);
            hooked.push_back(line);
            // Logging from inside a hook must not call the hook again, which would never end. The
            // level check above would catch it too, as this line is an Assert.
            log(LogLevel::Assert, "echo");
        });
        Signal<> signal;
        Bag bag;
        signal.on(bag, [] { throw std::runtime_error("why"); });
        signal.raise();
    }
    logInfo("later");
    EXPECT_THAT(hooked, ElementsAre("an event's receiver failed: why"));
    // "echo" stands first because the hook runs before the listener gets the line that set it off.
    EXPECT_THAT(listened, ElementsAre("echo", hooked.at(0), "later"));
}
