#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/SingletonComponent.h"
#include "net/RpcCatalogue.h"
#include "records/replies/TinyResponse.h"

namespace game {

// The one door to the game server. Calls wait in a queue and go out one at a time; only what hangs
// for nobody is passed (see kPatience). The reply of each is in the pool before its caller gets it.
// When one fails that the player has tapped for, she is asked how to go on, and the queue waits for
// the answer. A call whose caller is gone is made all the same.
class NetworkManager : public SingletonComponent<NetworkManager>, public RpcCatalogue {
public:
    void Initialize() {}  // it is ready from the start

    // With the mask, the waiting sign covers everything until the queue is empty.
    Routine<Reply> RequestRPC_WithMask(std::string name, RpcArguments arguments) {
        return enqueue(std::move(name), RpcMethod::WithMask, std::move(arguments));
    }
    Routine<Reply> RequestRPC_NoMask(std::string name, RpcArguments arguments) {
        return enqueue(std::move(name), RpcMethod::NoMask, std::move(arguments));
    }
    Routine<Reply> RequestRPC_Unasked(std::string name, RpcArguments arguments) {
        return enqueue(std::move(name), RpcMethod::Unasked, std::move(arguments));
    }
    static void SetVisibleLoadingWithMask(bool isVisible);
    static void SetVisibleLoadingNoMask(bool) {}  // such calls show nothing
    // For battles, which know themselves what they send.
    static Routine<Reply> callBattleTransfar(std::string name, RpcArguments arguments) {
        return Instance().RequestRPC_NoMask(std::move(name), std::move(arguments));
    }

    // When the server was asked what it has last answered, by its clock; 0: never. The game may
    // have been away before the answer came.
    int64_t answeredAt(const RpcMethod& method) const;
    void noteAnswer(const std::string& method, int64_t asked);  // to an unasked call: once it shows
    // The code with which the server has refused the latest call of a method that has failed; 0 if
    // the failure isn't the server's word.
    int32_t refusalOf(const RpcMethod& method) const;

    // The client starts anew: the call under way is given up, and all that wait get nothing.
    void Reset();

    static bool CheckNetworkError(const data::tinyresponse& reply) { return reply.error.code != 0; }
    // Without a network, a try fails at once. When the player has chosen to try again, that goes on
    // for so many seconds, at such intervals, before she is asked anew.
    static constexpr double kTrying = 10, kBetweenTries = 2;
    // What she has tapped for waits so many seconds behind a call that hangs, and then passes it,
    // if nobody has tapped for that one, and the order of the two doesn't matter.
    static constexpr double kPatience = 2;
    // What has hung for nobody, and nobody has paid for, isn't sent again for so many seconds.
    static constexpr double kRest = 60;
    // Opens the dialog about a failure and gives the button that the player chose; see
    // DialogNetworkErrorResultEvent. If it closes by itself, she doesn't want to try again.
    Routine<int> OpenNetworkErrorDialog(std::string cause, data::jsonerror error,
                                        bool canBeClosed = false);
    // The same for a download. True: try again. It may have come, and found no room on this device.
    Routine<bool> OpenDataDLErrorDialog(std::string message, bool mayHaveCome = false);
    // The same for one that is tried for a while after she has chosen to: it asks only when that is
    // over, and not while she is asked about a call or leaves for the title.
    Routine<bool> wantsDownloadAgain(std::string message, bool mayHaveCome = false);

    // Pages outside the game.
    void LinkToStore();
    void LinkToSupportByTitle();
    void LinkToSupportByLogined();

    // Asks for what there is to know about another player, and shows it.
    void SendGetInteractUserData(const std::string& userId);
    // Asks how the battles went while the player was away, and shows it as soon as the screens
    // allow.
    void sendLeftBattleResult();
    // The same for home, which waits a moment for the answer, and tells of it in its turn.
    Routine<> settleTimeAway();
    // The latest such report, to ask whether it is over; null before the first.
    std::shared_ptr<const RunningBase> GetObservable() const { return sendLeftResult; }

    void onStart() override;

private:
    // What a caller waits for. When nobody holds it any more, the caller is gone.
    struct Waiting {
        bool isOver = false;
        Reply reply;
    };
    struct RPC_Param {
        std::string callname;
        RpcMethod::Mask mask;
        RpcArguments args;
        std::weak_ptr<Waiting> caller;

        bool isUnasked() const { return mask == RpcMethod::Unasked; }
    };
    static void answer(const std::weak_ptr<Waiting>& caller, Reply reply);

    Routine<Reply> enqueue(std::string name, RpcMethod::Mask mask, RpcArguments arguments);
    void queue(RPC_Param call);
    Routine<> work();
    bool isAwaited() const;  // something that she has tapped for
    bool holdsUp() const;
    std::optional<size_t> findNext() const;
    Routine<> carryOut(size_t place);
    void RequestRPC_BaseCallBack(size_t place, Reply reply);
    Routine<Reply> exchange(RPC_Param& call);
    void raiseMasks(bool isSentAgain) const;
    void leave(const std::string& cause);
    void drop();
    Routine<> showInteractUser(std::string userId);
    Routine<> showLeftBattleResult();
    Routine<> askForTimeAway();
    Routine<> askForTimeAwayAgain();
    static void tellOfTimeAway();

    // A new call takes the place that became free last: the lowest one is next, not the oldest.
    std::vector<std::unique_ptr<RPC_Param>> mPlaces;
    std::vector<size_t> mFreePlaces;
    std::optional<size_t> mAside;  // of a call under way for which she hasn't tapped: see kPatience
    std::map<std::string, int64_t> mAnswered;      // see answeredAt
    std::map<std::string, int32_t> mRefused;       // see refusalOf
    std::map<std::string, double> mRestingUntil;   // see kRest
    RPC_Param* mFailed = nullptr;                  // whose error the player is asked about
    std::vector<std::weak_ptr<Waiting>> mDropped;  // wait for calls that will never be made
    bool mIsLeaving = false;  // she has chosen the title after a failure, and it hasn't begun yet
    std::weak_ptr<bool> mDownloadError;  // there while the player is asked about a download
    double mTryingUntil = 0;             // since she last chose to; by the engine's clock
    Bag mWork, mAsideWork;               // go on for as long as there are calls
    std::shared_ptr<const RunningBase> sendLeftResult;
    Bag mInteractUser, mLeftResult, mTimeAway;
};

}  // namespace game
