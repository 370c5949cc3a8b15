/*
 * Checks the helpers for texts, numbers, times, keyed lists and enums, and the way worker threads
 * hand work to the main thread. In the Workers tests a worker gives a function to
 * MainThreadTask::Exec and waits, until the pump made by QMThreadPumpBehaviour::Instance runs it
 * during an engine frame. The test's own thread therefore has to go on playing frames, or stop the
 * workers, for them to get any further. Given a holder instead of a function, Exec returns without
 * waiting, and the outcome is asked of the holder later.
 */
#include <gmock/gmock.h>

#include <future>
#include <thread>

#include "base/formats/ExtensionString.h"
#include "base/formats/UtilityTime.h"
#include "base/helpers/EnumUtils.h"
#include "base/helpers/ExtensionMyMath.h"
#include "base/helpers/IEnumerableExtensions.h"
#include "base/helpers/MultiDictionary.h"
#include "base/helpers/QMThreadUtil.h"
#include "engine/core/Log.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Utilities, SplitTexts) {
    EXPECT_THAT(ExtensionString::ToListWithSeparator("a--b--", "--"), ElementsAre("a", "b"));
    // The list ends at the first empty part, so "c" is lost here, and a leading separator yields
    // nothing at all.
    EXPECT_THAT(ExtensionString::ToListWithSeparator("a,b,,c", ","), ElementsAre("a", "b"));
    EXPECT_THAT(ExtensionString::ToListWithSeparator(",a", ","), IsEmpty());
    // Pieces are measured in characters rather than bytes. The emoji fills a piece of two by
    // itself, as it would in UTF-16, so "b" stays alone instead of the emoji being split.
    EXPECT_THAT(ExtensionString::GetSplitString("日本語ab🎀", 2),
                ElementsAre("日本", "語a", "b", "🎀"));
    EXPECT_THAT(ExtensionString::GetSplitString("abc", 0), IsEmpty());
}

TEST(Utilities, Calculate) {
    // The first argument picks a digit, counted from the right starting at 1: the second digit of
    // 1234 is 3. Places beyond the number give 0, as the third of 42 does.
    EXPECT_EQ(ExtensionMyMath::DivideValue(2, 1234), 3);
    EXPECT_EQ(ExtensionMyMath::DivideValue(3, 42), 0);
    // 3 and 5 are equally far from 4, and the tie goes to 3.
    EXPECT_EQ(ExtensionMyMath::NearestValue(std::array{1, 3, 5}, 4), 3);
    std::vector<int> cards{1, 2, 3, 4, 5};
    EXPECT_THAT(ExtensionMyMath::ShuffleFisherYates(cards),
                testing::UnorderedElementsAre(1, 2, 3, 4, 5));
    EXPECT_THAT(cards, testing::Contains(IEnumerableExtensions::PickUpRandom(cards)));
    EXPECT_EQ(IEnumerableExtensions::ToResult(std::vector<std::string>{"", "b"}, ", "), "{, b}");
}

TEST(Utilities, TellLocalTime) {
    // Hours and days below are local ones, so the zone must be fixed first. In Tokyo the sample
    // time is 23:00, one hour before the date changes.
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    constexpr int64_t kLateEvening = 1709560800;  // 2024-03-04 14:00 UTC
    DateTime time = UtilityTime::GetDateTime(kLateEvening);
    EXPECT_EQ(UtilityTime::GetUnixTime(time), kLateEvening);
    // Milliseconds are cut off, not rounded up to the next second.
    EXPECT_EQ(UtilityTime::GetUnixTime(time + std::chrono::milliseconds(999)), kLateEvening);
    // 3723 seconds are 1 h 2 min 3 s, which leads from 23:00 past midnight to 0:02:03.
    EXPECT_THAT(UtilityTime::GetTime(kLateEvening + 3723), ElementsAre(0, 2, 3));
    EXPECT_EQ(UtilityTime::GetDays(kLateEvening + 3600), 5);

    constexpr int64_t kDay = 86400;
    EXPECT_EQ(UtilityTime::GetDiffDataTimeFromDays(0, kDay), 1);
    // A day that has begun counts in full: 1.2 days give 2, while exactly one day above stays 1.
    EXPECT_EQ(UtilityTime::GetDiffDataTimeFromDays(0, kDay * 6 / 5), 2);
    EXPECT_EQ(UtilityTime::GetDiffDataTimeFromMinute(0, 90 * 60), 0);
    // An end that lies before the start gives 0, not a negative number.
    EXPECT_EQ(UtilityTime::GetDiffDataTimeFromMinute(kDay, 1), 0);
}

TEST(Utilities, KeepListsByKey) {
    MultiDictionary<std::string, int> lists;
    lists.Add("a", 1);
    lists.Add("a", std::vector{1, 2});
    // Takes out one occurrence, not all equal ones: 1, 1, 2 becomes 1, 2.
    EXPECT_TRUE(lists.Remove("a", 1));
    EXPECT_THAT(lists["a"], ElementsAre(1, 2));
    // The order matters, as && goes from left to right: the last call must find that 2 is already
    // gone.
    EXPECT_TRUE(lists.Remove("a", 1) && lists.Remove("a", 2) && !lists.Remove("a", 2));
    // A key outlives its last value, and goes when it is removed itself.
    EXPECT_TRUE(lists.ContainsKey("a"));
    EXPECT_TRUE(lists.Remove("a"));
    EXPECT_FALSE(lists.Remove("a"));
    // Unlike std::map, reading an absent key doesn't create it.
    EXPECT_THROW(lists["a"], std::out_of_range);
}

// No value equals its position and none is 0, so the checks can tell a position from a value, and
// a 0 means that nothing was found.
enum Priority { Low = 2, High = 5 };
// The argument picks this overload by its type, and its value isn't read. The static table is
// built once, so the returned reference stays valid.
const EnumNames<Priority>& enumNames(Priority) {
    static const EnumNames<Priority> names{{Low, "Low"}, {High, "High"}};
    return names;
}

TEST(Utilities, NameValues) {
    EXPECT_EQ(EnumUtils::ElementAtEnum<Priority>(1), High);
    EXPECT_EQ(EnumUtils::ElementAtEnum<Priority>(2), 0);
    EXPECT_EQ(EnumUtils::ElementAtEnum<Priority>(-1), 0);
    // Names match regardless of case, and digits are taken as the value itself. A text that is
    // neither gives 0 and a line in the log.
    EXPECT_EQ(EnumUtils::StringToEnum<Priority>("hIGH"), High);
    EXPECT_EQ(EnumUtils::StringToEnum<Priority>("2"), Low);
    EXPECT_EQ(EnumUtils::EnumToString(Low), "Low");
    std::string log;
    engine::LogListener listener([&](auto, const std::string& line) { log += line; });
    EXPECT_EQ(EnumUtils::StringToEnum<Priority>("other"), 0);
    EXPECT_THAT(log, testing::HasSubstr("other"));
}

// Plays frames until a worker has done what it tells by the flag.
void playUntil(engine::Engine& engine, const std::atomic<bool>& isDone) {
    // A worker inside Exec can't reach the line that sets the flag unless frames are played here.
    // There is no time limit, so the worker has to set the flag on every way out.
    while (!isDone) {
        engine.frame(0.1);
        std::this_thread::yield();
    }
}

TEST(Workers, HaveThingsDoneOnTheMainThread) {
    using namespace QMThreadUtil;
    engine::Engine engine;
    QMThreadPumpBehaviour::Instance();
    std::atomic<bool> isDone = false;
    std::vector<std::string> heard;
    int runs = 0;
    QMThread::CreateThread([&](std::stop_token) {
        // The exception stays in the holder, so the worker goes on to the next line.
        MainThreadTask::Exec(std::make_shared<MainThreadTaskHolder>(
            [] { throw std::runtime_error("nobody waits for this"); }));
        heard.push_back(MainThreadTask::Exec([] { return std::string("answer"); }));
        try {
            // Here the worker does wait, and the exception thrown on the main thread comes out of
            // Exec on the worker's side. The function is run once and not tried again.
            MainThreadTask::Exec([&] {
                ++runs;
                throw std::runtime_error("failure");
            });
        } catch (const std::exception& e) {
            heard.push_back(e.what());
        }
        // The capture is evaluated on the worker, so main holds the worker's id in spite of its
        // name. The function compares it on the main thread, hence "there".
        MainThreadTask::Exec([main = std::this_thread::get_id(), &heard] {
            heard.push_back(main == std::this_thread::get_id() ? "here" : "there");
        });
        // This must come last: the test reads heard without a lock as soon as the flag is set, and
        // then its locals go.
        isDone = true;
    });
    playUntil(engine, isDone);
    EXPECT_THAT(heard, ElementsAre("answer", "failure", "there"));
    EXPECT_EQ(runs, 1);
}

TEST(Workers, AreReleasedWhenTheMainThreadWontCome) {
    using namespace QMThreadUtil;
    int released = 0;
    bool hasRun = false;
    auto wait = [&](std::stop_token) {
        try {
            MainThreadTask::Exec([&] { hasRun = true; });
        } catch (const std::future_error&) {
            ++released;
        }
    };
    {
        engine::Engine engine;
        // Without a pump no thread is started, so wait isn't called and released stays 0.
        EXPECT_FALSE(QMThread::CreateThread(wait));
        QMThreadPumpBehaviour::Instance();
        QMThread::CreateThread(wait);
        // No frame is played in this test, so the worker can't get its answer. AllStop ends its
        // wait with a future_error, and has to be through with the worker before it returns, since
        // released is read right after.
        QMThread::AllStop();
        EXPECT_EQ(released, 1);
        // This worker is released by the engine's end when the block closes.
        QMThread::CreateThread(wait);
    }
    EXPECT_EQ(released, 2);
    EXPECT_FALSE(hasRun);
}

TEST(Workers, MayBeStoppedByWhatTheyAskedFor) {
    using namespace QMThreadUtil;
    engine::Engine engine;
    QMThreadPumpBehaviour::Instance();
    std::atomic<bool> isDone = false;
    auto behind = std::make_shared<MainThreadTaskHolder>([] { FAIL() << "it came too late"; });
    QMThread::CreateThread([&](std::stop_token token) {
        // The worker waits for the very task that calls AllStop, so AllStop must not wait for this
        // worker in turn, or neither would go on. The worker returns normally from this call but
        // gets no further one.
        MainThreadTask::Exec([&] {
            MainThreadTask::Exec(behind);
            QMThread::AllStop();
        });
        EXPECT_TRUE(token.stop_requested());
        EXPECT_THROW(MainThreadTask::Exec([] {}), std::future_error);
        isDone = true;
    });
    playUntil(engine, isDone);
    // The task queued behind was dropped by the stop, and its holder says so instead of waiting
    // forever.
    EXPECT_THROW(behind->Result(), std::future_error);
}

TEST(Workers, NeedNotWaitForTheirTasks) {
    using namespace QMThreadUtil;
    engine::Engine engine;
    QMThreadPumpBehaviour::Instance();
    int count = 0;
    std::vector<std::shared_ptr<MainThreadFuncHolder<int>>> all;
    for (int i = 0; i < 3; ++i) {
        all.push_back(std::make_shared<MainThreadFuncHolder<int>>([&] { return ++count; }));
        // On the main thread this just queues the holder, as nothing runs before the next frame. A
        // wait of a millisecond therefore ends with false.
        MainThreadTask::Exec(all.back());
    }
    EXPECT_FALSE(all[0]->WaitForSeconds(0.001f));
    all[1]->Abort();
    engine.frame(0.1);
    EXPECT_EQ(all[0]->Result(), 1);
    EXPECT_TRUE(all[1]->IsDone());
    // The aborted task is done without having run, so the third one counts to 2, not 3.
    EXPECT_EQ(all[2]->Result(), 2);
}

TEST(Utilities, WarnOfKeysAndGoOn) {
    using Maps = IEnumerableExtensions;
    std::vector<std::string> warnings;
    engine::LogListener listener([&](auto, const std::string& line) { warnings.push_back(line); });
    std::map<std::string, int> map;
    // A new key is stored silently. Storing it again warns but still overwrites.
    Maps::UpdateSafe(map, "a", 1);
    Maps::UpdateSafe(map, "a", 2);
    EXPECT_EQ(Maps::GetValue(map, "a"), 2);
    Maps::RemoveSafe(map, "a");
    // Removing an absent key, like reading one below, warns and carries on; the reading gives 0.
    Maps::RemoveSafe(map, "a");
    EXPECT_EQ(Maps::GetValue(map, "b"), 0);
    EXPECT_THAT(warnings, ElementsAre("指定したキーは登録済みです。更新します[Key]a, [value]2",
                                      testing::EndsWith("[key]a"), testing::EndsWith("[key]b")));
    EXPECT_TRUE(Maps::NullOrEmpty(&map));
    EXPECT_TRUE(Maps::NullOrEmpty(std::optional<std::vector<int>>()));
    EXPECT_FALSE(Maps::NullOrEmpty(warnings));
}
