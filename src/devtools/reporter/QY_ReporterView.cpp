/*
 * Fills and runs the window in which a ticket is read, completed and posted. SetData stores the
 * ticket and starts LayoutReflesh, which resets the answers to the settings' defaults, waits a
 * frame for the screenshot and shows the window. The field and list handlers then write into
 * _postData and screenShotName, from which form() builds the request when the post button is
 * pressed. Two bags hold the running work: closing the window clears mShowing, so a layout stops,
 * but leaves mPosting alone, so a request goes on. A posted ticket is released when the dialog
 * that reports it closes.
 */
#include "devtools/reporter/QY_ReporterView.h"

#include <boost/algorithm/string/trim.hpp>
#include <stdexcept>

#include "devtools/DevelopmentTools.h"
#include "devtools/reporter/IssueReporter.h"
#include "devtools/ToolSettings.h"
#include "devtools/widgets/BackKeyTarget.h"
#include "engine/core/Digits.h"
#include "engine/core/Utf.h"
#include "engine/gfx/Texture.h"

namespace game::QY {
namespace {

using Web = Lib::ObservableWebRequest;

constexpr double kPatience = 30;
constexpr size_t kMostShown = 20'000;  // of a ticket's text; all of it is posted

// Without a scene the name is empty and the index is looked up for that empty name, so the field
// is still sent.
std::string sceneData() {
    const Object* scene = Engine::get().scene();
    std::string name = scene ? scene->name : "";
    return text("[シーン名:", name, "(", DevelopmentTools::buildIndexOf(name), ")]");
}

}  // namespace

void QY_CompleteDialog::onStart() {
    // The button and the back key take the same path, so onClose is raised whichever is used.
    mResultOk->onClick(life(), [this] { OnClickCloseButton(); });
    object().add<BackKeyTarget>([this] { OnClickCloseButton(); });
}

void QY_CompleteDialog::Open(const std::string& ticketNumber, DialogType type) {
    // Indexed by DialogType, so the rows must keep its order: Error is 2 and picks the third. Only
    // the first message has a {0}, which is why the other types are opened with an empty number.
    constexpr std::pair<const char*, const char*> kTexts[] = {
        {"作成成功", "チケット : {0} を作成しました。"},
        {"チケット作成済み", "既にチケットを作成済みです"},
        {"作成失敗", "ログ情報の取得に失敗しました。"}};
    _type = type;
    auto [title, message] = kTexts[static_cast<int>(type)];
    _title->setText(title);
    _messageText->setText(formatText(message, {ticketNumber}));
    object().setActive(true);
}

void QY_CompleteDialog::OnClickCloseButton() {
    // Hidden before the signal: a listener that opened the dialog again would otherwise see it
    // vanish at once.
    object().setActive(false);
    onClose.raise(_type);
}

void QY_ReporterView::onStart() {
    using View = QY_ReporterView;
    // Whatever the dialog told, closing it closes the window too. mPosted is emptied here, which
    // lets OnClickPostButton work again, and the ticket's Release marks it as created.
    _dialog->OnCloseAsObservable().on(life(), [this](DialogType) {
        if (mPosted) std::exchange(mPosted, nullptr)->Release();
        OnClickCloseButton();
    });
    mTicketPost->onClick(life(), [this] { OnClickPostButton(); });
    for (CustomButton* button : {mTicketBack, mTicketClose})
        button->onClick(life(), [this] { OnClickCloseButton(); });
    // The toggle holds the state of the large view. A tap on the view and the back key merely
    // switch the toggle off, and this handler does the hiding, so the two can't disagree.
    _ssPreviewToggle->onChange(life(), [this](bool on) { mLargeView->object().setActive(on); });
    mLargeView->tapped.on(life(), [this](auto) { _ssPreviewToggle->setOn(false); });
    mLargeView->object().add<BackKeyTarget>([this] { _ssPreviewToggle->setOn(false); });
    _content->add<BackKeyTarget>([this] { goBack(); });
    for (auto [field, take] : {std::pair(mSubject, &View::OnEditEndSubject),
                               {mComment, &View::OnEditEndComment},
                               {mShotName, &View::OnEditEndSSName},
                               {mParentIssue, &View::OnEditEndParentIssue}}) {
        field->onFinish(life(), [this, field, take] { (this->*take)(field->text()); });
    }
    // Indexed by each list's own type, so the order must be that of ParamType: a list of type 2
    // calls OnSelectedPriority, wherever it stands in mParam.
    constexpr void (View::* kChoose[])(int) = {
        &View::OnSelectedTracker,    &View::OnSelectedStatus,   &View::OnSelectedPriority,
        &View::OnSelectedAssignedTo, &View::OnSelectedCategory, &View::OnSelectedFixedVersion};
    for (QY_DropDown* list : mParam)
        list->onChange(life(), std::bind_front(kChoose[static_cast<int>(list->type)], this));
}

void QY_ReporterView::SetData(TicketPtr ticket) {
    _ticketData = std::move(ticket);
    // A layout still waiting for its frame is dropped first; otherwise two of them would fill the
    // same widgets.
    mShowing.clear();
    start(mShowing, LayoutReflesh());
}

Routine<> QY_ReporterView::LayoutReflesh() {
    // A fresh copy for each ticket, so answers given for the last one don't carry over and the
    // settings themselves stay unchanged.
    _postData = QY_Settings::Instance().defaultPostData;
    mSubject->setText(mSubject->placeholder = _postData.subject);
    mComment->setText(_postData.comment);
    // No ticket gives the Error dialog, a posted or cleared one the Created dialog. Both leave
    // before the content is activated.
    if (!_ticketData || _ticketData->IsCreated()) {
        _dialog->Open("", _ticketData ? DialogType::Created : DialogType::Error);
        co_return;
    }
    _logPreviewText->setText(std::string(utf16Prefix(_ticketData->ToString(), kMostShown)));
    // Invisible and untouchable while it waits, so that the picture is in place before anyone can
    // press a button.
    Fade(false);
    co_await frames(1);  // the newest ticket has its screenshot by then
    showScreenShot();
    Fade(true);
    _content->setActive(true);
}

void QY_ReporterView::showScreenShot() {
    SpritePtr picture;
    if (const Bitmap* shot = _ticketData->Tex()) {
        auto texture = std::make_shared<Texture>(*shot);
        picture = std::make_shared<Sprite>(Sprite{.texture = texture, .size = texture->size()});
    }
    // Without a screenshot both images get null, which takes away the picture of the ticket
    // before; the text is shown in its place.
    _ssPreview->sprite = mEnlarged->sprite = picture;
    _ssPreviewText->setActive(!picture);
    // Switched off before it is hidden, since a large view left open from an earlier ticket hangs
    // on this toggle.
    _ssPreviewToggle->setOn(false);
    _ssPreviewToggle->object().setActive(picture != nullptr);
    // Just a hint in the empty field; form() falls back to the same text when no name was typed.
    mShotName->placeholder = _ticketData->TimeToString();
}

void QY_ReporterView::Fade(bool fadeIn) {
    // The bool becomes an alpha of 1 or 0: there is no gradual change.
    _cGroup->alpha = fadeIn;
    _cGroup->isInteractable = _cGroup->blocksTouches = fadeIn;
}

void QY_ReporterView::OnClickCloseButton() {
    // A layout that is still waiting would otherwise bring the window back a frame after it was
    // closed.
    mShowing.clear();
    _scrollBar->view->toTop();
    Fade(false);
    _content->setActive(false);  // its fields let go of the keyboard, its lists close
}

// Who is typing only leaves her field: an input method's own use of the key must not cost her
// words.
void QY_ReporterView::goBack() {
    // The first field with focus takes the key and ends the search, so closing the window needs
    // another press.
    for (InputField* field : {mSubject, mComment, mShotName, mParentIssue}) {
        if (field->hasFocus()) return field->leave();
    }
    OnClickCloseButton();
}

void QY_ReporterView::OnEditEndParentIssue(const std::string& typed) {
    // Input that doesn't parse leaves the earlier id in place.
    if (auto number = parseWhole<int32_t>(typed)) _postData.parent_issue_id = *number;
}

void QY_ReporterView::OnClickPostButton() {
    // The order counts: a missing ticket throws, a request under way or an unread success dialog
    // makes the press do nothing, and a ticket already done is answered with the dialog.
    if (!_ticketData) throw std::logic_error("Post ticketData");
    if (!mPosting.isEmpty() || mPosted) return;
    if (_ticketData->IsCreated()) return _dialog->Open("", DialogType::Created);
    // The routine gets its own hold on the ticket and a form built now, so a later SetData or edit
    // doesn't alter what is being sent.
    start(mPosting, post(_ticketData, form()));
}

// Needs a ticket, which OnClickPostButton has checked. An emptied subject goes out as the default
// one, while an emptied comment stays empty.
Web::Form QY_ReporterView::form() const {
    const IssueReporter& reporter = IssueReporter::Instance();
    const PostField& defaults = QY_Settings::Instance().defaultPostData;
    Web::Form form{{
        {"subject", _postData.subject.empty() ? defaults.subject : _postData.subject},
        {"comment", _postData.comment},
        {"scene_data", sceneData()},
        {"option_data", reporter.ConcateOptionalData()},
        {"dump_log", _ticketData->ToString()},
        {"device_data", reporter.SystemInfo()},
        {"timeline_num", "1"},
        {"timeline_0", reporter.TimelineDataToJson()},
        {"override_project_id", std::to_string(_postData.override_project_id)},
        {"create_ticket", _postData.CreateTicket()},
        {"dont_show_html", _postData.DontShowHTML()},
        {"is_upload_screenshot", trueOrFalse(_ticketData->HasScreenShot())},
    }};
    // Tests the same pointer as HasScreenShot(), so the is_upload_screenshot field and the
    // presence of this part agree.
    if (const Bitmap* shot = _ticketData->Tex()) {
        std::string name = screenShotName.empty() ? _ticketData->TimeToString() : screenShotName;
        form.parts.push_back({"screen_shot", encodePng(*shot), name, "image/png"});
    }
    return form;
}

// A failure ends it, and so becomes a ticket itself.
Routine<> QY_ReporterView::post(TicketPtr ticket, Web::Form form) {
    auto showBusy = [this](bool isBusy) {
        _connectingCircle->setActive(isBusy);
        mTicketPost->setInteractable(!isBusy);
    };
    Bag busy;
    showBusy(true);
    // Tied to the end of the bag, so the circle and the button are reset on success, on an
    // exception and when the routine is dropped. In the last case the widgets may already be gone,
    // hence the check of the Ref.
    busy.onEnd([showBusy, circle = Ref<Object>(_connectingCircle)] {
        if (circle) showBusy(false);
    });
    // Read before the wait, because SetData may replace _postData while the request runs.
    bool isPlain = _postData.dont_show_html;
    std::string reply =
        co_await Web::Post({toolAddress(QY_Settings::Instance().REDMINE_POST_URL), kPatience}, form,
                           [this](float) { _connectingCircle->rotation.z -= 10; });
    std::string number = boost::trim_copy(reply);
    // With dont_show_html the reply must be a bare number: " 1234\n" is trimmed to "1234" and
    // passes, while an empty reply, "<html>" or "not found" throws. Without the flag the reply
    // isn't checked.
    if (isPlain && (number.empty() || number.find_first_of("< \n") != number.npos))
        throw std::runtime_error("the answer is no ticket's number: " + reply);
    logInfo(reply);
    // Set before the dialog opens, as the dialog's close handler is what releases it.
    mPosted = ticket;
    _dialog->Open(number, DialogType::Complete);
}

}  // namespace game::QY
