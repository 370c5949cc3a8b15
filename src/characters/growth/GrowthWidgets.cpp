/*
 * Registers the widgets of training, details and picture book with the layout loader, each under
 * the name that layouts use for it. Single widgets go through registerWidget and lists, together
 * with their cell type, through registerList. Some registrations also tie an attribute of the
 * layout to a member.
 */
#include "characters/growth/GrowthWidgets.h"

#include "characters/book/PictureBookCharaSelect.h"
#include "characters/book/RankingContentListScript.h"
#include "characters/detail/DetailViews.h"
#include "characters/growth/IkuseiCharaSelect.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "shell/lists/ListWidgets.h"

namespace game {
namespace {

// The object must have its Group by now, since kind is set through it without a check. The
// registration in registerDetails names Group for that reason.
VessamorSkills& addSkills(Object& object) {
    object.get<Group>()->kind = Group::Kind::Column;
    return object.add<VessamorSkills>();
}

void registerTraining(LayoutLoader& layouts) {
    // The list type comes first, its cell type second. The string is what layouts refer to, so it
    // can't be changed here alone.
    registerList<VessamorIkuseiBaseList, VessamorIkuseiBaseCell>(layouts, "VessamorIkuseiBaseList");
    layouts.registerWidget<IkuseiExecutionViewManager>("IkuseiExecutionViewManager");
    // The attribute "cell" is tied to mIkuseiItemParts, so the layout decides what goes there.
    layouts.registerWidget<IkuseiItemSelect>("IkuseiItemSelect")
        .attribute("cell", &IkuseiItemSelect::mIkuseiItemParts);
    layouts.registerWidget<KakuseiExecutionViewManager>("KakuseiExecutionViewManager");
    layouts.registerWidget<KakuseiItemCell>("KakuseiItemCell");
    registerList<IkuseiCharaSelect, IkuseiCharaSelectIconCell>(layouts, "IkuseiCharaSelect");
    layouts.registerWidget<IkuseiSlotCell>("IkuseiSlotCell");
}

void registerDetails(LayoutLoader& layouts) {
    // Uses addSkills rather than the plain template form, because the Group also has to be turned
    // into a column.
    layouts.registerWidget("VessamorSkills", addSkills)
        .with<Group>()
        .attribute("cell", &VessamorSkills::mSkillObjectTemplate);
    layouts.registerWidget<VessamorSpecialSkillCell>("VessamorSpecialSkillCell");
    layouts.registerWidget<VessamorDetailStatusViewScript>("VessamorDetailStatusViewScript");
    layouts.registerWidget<VessamorDetailSkillViewScript>("VessamorDetailSkillViewScript");
    layouts.registerWidget<VessamorDetailProfileViewScript>("VessamorDetailProfileViewScript");
    layouts.registerWidget<VessamorDetailVoiceViewScript>("VessamorDetailVoiceViewScript");
    registerList<PictureBookVoiceList, PictureBookVoiceCell>(layouts, "PictureBookVoiceList");
}

void registerBook(LayoutLoader& layouts) {
    using Row = RankingContentCellData;
    registerList<PictureBookCharaSelect, PictureBookCharaSelectIconCell>(layouts,
                                                                         "PictureBookCharaSelect");
    // The layout names the ranking by a word: "raid" sets mListRankingType to Row::RAID. Another
    // kind of ranking needs its own word in this table.
    registerList<RankingContentListScript, RankingContentCell>(layouts, "RankingContentListScript")
        .choice("type", &RankingContentListScript::mListRankingType,
                {{"pvp", Row::PVP}, {"gvg", Row::GVG}, {"raid", Row::RAID}});
}

}  // namespace

void registerGrowthWidgets(LayoutLoader& layouts) {
    registerTraining(layouts);
    registerDetails(layouts);
    registerBook(layouts);
}

}  // namespace game
