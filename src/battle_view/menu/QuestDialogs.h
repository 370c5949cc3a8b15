#pragma once

#include <memory>

#include "battle/exchange/AgreedPrice.h"
#include "shell/dialogs/ConfirmDialogBase.h"

namespace game {

// Asks whether a live is worth its cost, and starts it on a yes. Nobody need hold one: it stays
// until it has been declined or its action has ended, and goes with its owner.
//     std::make_shared<BossQuestDialog>(information)->CreateDialog(*this, button,
//     ExcuteType::FREE);
class QuestDialog : public ConfirmDialogBase, public std::enable_shared_from_this<QuestDialog> {
public:
    using ConfirmDialogBase::ConfirmDialogBase;

    // One at a time, or a second finger would pay again by counts that are no longer true.
    static bool isUnderWay() { return !sCurrent.expired(); }
    void CreateDialog(Component& behaviour, Button* button, ExcuteType type) override;

protected:
    virtual Routine<> act(ExcuteType type, int kind, int value) = 0;
    static void closeCostDialog();
    // Else she has been told that the offers have changed, and they are fetched anew.
    static Routine<bool> isStillPaid(BattleType live);

    AgreedPrice mPrice;

private:
    using Self = std::shared_ptr<QuestDialog>;

    void CreateMultiDialog(const std::string& DialogName, Button* owner, ExcuteType type,
                           Callback callback, std::vector<std::string> replacements) override;
    static Routine<> question(Self self, std::string dialog, Ref<Button> button, ExcuteType type,
                              Callback callback, std::vector<std::string> replacements);
    static Routine<> action(Self self, ExcuteType type, int kind, int value);

    Ref<Component> mOwner;
    static inline std::weak_ptr<QuestDialog> sCurrent;
};

// Books a boss as the next battle, or beats an old one at a stroke.
class BossQuestDialog : public QuestDialog {
public:
    using QuestDialog::QuestDialog;
    static void ReserveBossBattle(int32_t stageId, AgreedPrice price);  // 0: the present stage

private:
    Routine<> act(ExcuteType type, int kind, int value) override;
};

// Buys a bullet live: what hours of lives would bring, at once.
class FastQuestDialog : public QuestDialog {
public:
    static constexpr int32_t kTicketItemId = 40201;

    using QuestDialog::QuestDialog;
    // False: it has failed.
    static Routine<bool> StartNetworkTransfar(int kind, int value, AgreedPrice price);

private:
    void DialogEventReceive(int selectButton, Button* owner, ExcuteType type,
                            const Callback& callback) override;
    Routine<> act(ExcuteType type, int kind, int value) override;
};

// Books a VS live as the next battle, and goes to watch it.
class PvpQuestDialog : public QuestDialog {
public:
    using QuestDialog::QuestDialog;
    static Routine<bool> sendVSLiveStartAsync(AgreedPrice price = {});  // false: it has failed
    static void ForceScreenchangeAfterPvp(AgreedPrice price = {});

private:
    Routine<> act(ExcuteType type, int kind, int value) override;
};

}  // namespace game
