#pragma once

#include <memory>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct present;
}

// The present box.
class PresentQueries : public virtual PoolCore {
public:
    using Presents = std::vector<std::shared_ptr<data::present>>;
    const Presents& getPresentBox_PresentListALL() const;
    const Presents& getPresentBox_MessageListALL() const;  // with a character's message
    const Presents& getPresentBox_RirekiListALL() const;   // received before

    enum PRESENTSTATUS { CANRECEIVE, EXPIRED };
    PRESENTSTATUS getPresentBox_UketoriStatus(const data::present& present) const;
    bool isCanReceivePresentList() const;
    bool isCanReceiveMessageList() const;
    enum RIREKISTATUS { UKETORI, MESSAGE };
    static RIREKISTATUS getPresentBox_RirekiStatus(const data::present& present);

    enum PRESENTTAB { PRESENT_TAB_UKETORI, PRESENT_TAB_RIREKI, PRESENT_TAB_MESSAGE };
    // Null when the tab's list doesn't have it. Of messages, also the one kept aside.
    std::shared_ptr<data::present> GetPresentMessageDataByID(const std::string& presentId,
                                                             PRESENTTAB tab) const;
    // A message whose present is about to be received leaves the list, but can still be shown.
    void SetTemporaryPresentData(std::shared_ptr<data::present> present) {
        mTemporaryPresent = std::move(present);
    }
    std::shared_ptr<data::present> GetTemporaryPresentData() const { return mTemporaryPresent; }
    void forgetPlayer() { mTemporaryPresent = nullptr; }

    // --- what has just been received ---
    std::shared_ptr<data::present> getPresentBoxReceiveItemPresentDataOne() const;  // the first
    std::vector<data::anyreward> getPresentBoxReceiveItemDataAll() const;
    bool isPresentReceiveAll_PartFailed() const;  // there was no room for some

private:
    std::shared_ptr<data::present> mTemporaryPresent;
};

}  // namespace game
