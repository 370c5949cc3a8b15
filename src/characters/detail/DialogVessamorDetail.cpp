/*
 * Runs the dialog about one girl, from a request that names her and carries a record.
 * OnEnabledScreen checks the request, keeps the record in mAgentRecData, then sets up pictures,
 * buttons and tabs; several other methods read that record, so it has to be stored first. Whether
 * she is the player's, another player's or nobody's decides what is coloured, clickable and
 * counted. The tab views are filled on opening, and switching tabs merely shows one and hides the
 * rest.
 */
#include "characters/detail/DialogVessamorDetail.h"

#include "engine/gfx/Material.h"
#include "net/Call.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/PlayerRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/widgets/TabLabels.h"
#include "story/scenario/ScreenStorySelect.h"

namespace game {

void DialogVessamorDetail::OnEnabledScreen() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const auto* request = argument<ArgumentDialogVessamorDetailParam>();
    const auto* detail = request ? pool.getSDAgentDetailData(request->vessamorId) : nullptr;
    // Without a request, a master row or a record there is nothing to show. The close waits for
    // the next frame, so that it doesn't run inside the opening itself.
    if (!detail || !request->agentRecData) return nextFrame(shown(), [this] { close(); });
    mAgentRecData = request->agentRecData;
    bool isOther = request->isOther;
    // Another player's girl counts as not owned even if the player has her too, which keeps her
    // buttons off.
    bool isOwned = !isOther && pool.getAgentrecData(mAgentRecData->agent_id);

    mLeftButtonsObject->setActive(!isOther);
    mNamesObject->setActive(!isOther);
    mToggleGroup->Initialize(STATUS);
    ChangeDetailTab(STATUS);
    showNames(*detail);
    // showPieceCount can turn this on but not off, so it is hidden first for a girl who gets no
    // count.
    mImageAwakeBg->setActive(false);
    if (!isOther) {
        showPieceCount(isOwned);
        // Recounts when the stock changes while the dialog is up; isOwned stays as it was on
        // opening.
        follow(
            shown(), [&pool] { return pool.getStockFingerprint(); },
            [this, isOwned](auto) { showPieceCount(isOwned); });
    }
    showPictures(request->vessamorId, isOther || isOwned);
    bindButtons();
    offerButtons(isOwned);

    mProfileView->UpdateData(*detail);
    if (isOwned) mVoiceView->UpdateData(request->vessamorId);
    // A girl whom nobody in the request owns is shown at her maxima instead of her present values.
    mStatusView->UpdateData(*mAgentRecData, isOther || isOwned);
    mSkillView->UpdateData(*mAgentRecData);
}

void DialogVessamorDetail::bindButtons() {
    closeWith({mButtonClose});
    mButtonFavorite->onClick(shown(), [this] { OnClickedFavoriteButton(); });
    mButtonScenario->onClick(shown(), [this] { OnClickedScenarioButton(); });
    mButtonFullBody->onClick(shown(), [this] { SetActiveFullBody(true); });
    mButtonFullBodyViewClose->onClick(shown(), [this] { SetActiveFullBody(false); });
    for (auto [button, tab] : {std::pair(mButtonStatus, STATUS),
                               {mButtonSkill, SKILL},
                               {mButtonProfile, PROFILE},
                               {mButtonVoice, VOICE}}) {
        button->onClick(shown(), [this, tab = tab] { ChangeDetailTab(tab); });
    }
}

void DialogVessamorDetail::showNames(const data::SD_Agent_detail& detail) {
    const TextManager& texts = TextManager::instance();
    mTextVessamorFullName->setText(detail.profile_name);
    mTextIllustratorName->setText(
        texts.GetConbineText("PROFILE_ILLUSTRATOR_V", {detail.Illustrator}));
    mTextVoiceActorName->setText(
        texts.GetConbineText("PROFILE_VOICEACTOR_V", {detail.Character_Voice}));
}

// The pieces that she lacks for her next step; after the last one, those that there are.
void DialogVessamorDetail::showPieceCount(bool isOwned) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    int32_t girl = mAgentRecData->data_id, awaken = mAgentRecData->awaken;
    const auto& items = pool.getSDPoolAll().item;
    auto piece = std::ranges::find(items, girl, &data::SD_Item::agent_for);
    int64_t held = piece == items.end() ? 0 : pool.getItemHaveNum(piece->ID);

    std::string key;
    int64_t value = 0;
    if (isOwned && awaken >= 0 && awaken <= AGENT_AWAKE_MAX) {
        key = "GACHA_PIECE_COUNT_" + std::to_string(awaken);
        // With 50 needed and 20 held this gives 30. With 60 held it gives -10, which the max below
        // turns into 0. At AGENT_AWAKE_MAX there is no next step to ask about, so the held number
        // itself is shown.
        value = awaken < AGENT_AWAKE_MAX ? pool.GetAgentNextPieceNum(girl) - held : held;
    } else if (!isOwned && piece != items.end() && pool.getHeartPieceNumForMaterializee(girl) > 0) {
        key = "GACHA_PIECE_COUNT_NULL";
        value = pool.getHeartPieceNumForMaterializee(girl) - held;
    }
    if (!TextManager::instance().isGet(key)) return;
    mTextAwakeTitle->setText(TextManager::instance().Get(key));
    mTextAwakeValue->setText(std::to_string(std::max<int64_t>(value, 0)));
    mImageAwakeBg->setActive(true);
}

void DialogVessamorDetail::showPictures(int32_t dataId, bool isInColor) {
    mVessamorImage->UpdateContent(dataId, VessamorImageBase::WAIST_SHOT);
    for (Image* face : mImageAgent->findAll<Image>())
        face->material = isInColor ? nullptr : Material::gray();
    SetActiveFullBody(false);
    mFullBodyController->SetVessamorImage(dataId);
}

void DialogVessamorDetail::offerButtons(bool isOwned) {
    for (CustomButton* button : {mButtonVoice, mButtonFavorite, mButtonFullBody, mButtonScenario})
        button->setInteractable(isOwned);
    for (Label* label : {mTextExpansion, mTextScenario}) label->setAlpha(isOwned ? 1 : 0.5f);
    // Has to follow the setInteractable calls above, because UpdateFavoriteButton takes the
    // button's state as the sign that she can be a favourite.
    UpdateFavoriteButton(isFavorite());
}

void DialogVessamorDetail::ChangeDetailTab(DETAIL_TAB_TYPE type) {
    mStatusView->object().setActive(type == STATUS);
    mSkillView->object().setActive(type == SKILL);
    mProfileView->object().setActive(type == PROFILE);
    mVoiceView->object().setActive(type == VOICE);
    colorTabLabels({mButtonStatus, mButtonSkill, mButtonProfile, mButtonVoice}, type);
}

void DialogVessamorDetail::SetActiveFullBody(bool isActive) {
    mFullBodyView->setActive(isActive);
    mFullBodyController->Initialized();
}

bool DialogVessamorDetail::isFavorite() const {
    return DataPoolManager::GetInstance().getFavoriteVessamorID() == mAgentRecData->agent_id;
}

void DialogVessamorDetail::UpdateFavoriteButton(bool isOn) {
    bool isOffered = mButtonFavorite->isInteractable();
    isOn = isOn && isOffered;
    mToggleFavorite->setOn(isOn);
    Color color = isOn ? TextManager::OrangeTextColor : TextManager::DefaultTextColor;
    mTextFavorite->setColor(color.withAlpha(isOffered ? 1 : 0.5f));
}

Routine<> DialogVessamorDetail::SendFavorite() {
    // Copied before the wait, so that the id sent and the id stored agree even if mAgentRecData is
    // replaced meanwhile.
    const std::string chosen = mAgentRecData->agent_id;
    if (!co_await call(NetworkManager::callSetFavorite, chosen)) co_return;
    // Reached only after a successful call; the player's record is amended here so that isFavorite
    // finds the new choice.
    DataPoolManager::GetInstance().amendPlayer([&](data::pcrec& pc) { pc.like_musume = chosen; });
    UpdateFavoriteButton(isFavorite());
}

void DialogVessamorDetail::OnClickedScenarioButton() {
    ScreenManager& screens = ScreenManager::Instance();
    // If story select was the last screen, closing the dialog is enough and no second one is
    // opened.
    if (screens.CheckSameLastScreen(ScreenName::StorySelect)) return close();
    screens.ChangeScreen(
        ScreenName::StorySelect,
        ScreenStorySelectInitParam{ScreenStorySelectInitParam::INITVIEWMODE_VESSAMORSELECTED,
                                   mAgentRecData->data_id});
}

}  // namespace game
