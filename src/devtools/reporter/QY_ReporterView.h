/*
 * Declares the ticket window and the dialog that reports how a post went. The view owns the
 * answers in _postData and shares the ticket, while the widgets are bound by name through WIDGETS.
 * Calls run from SetData through the handlers to OnClickPostButton, and the dialog's close signal
 * leads back to the view, which then closes as well.
 */
#pragma once

#include <array>
#include <string>

#include "devtools/reporter/QY_DropDown.h"
#include "devtools/reporter/TicketData.h"
#include "devtools/web/ObservableWebRequest.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"

namespace game::QY {

// The values index the table of texts in QY_CompleteDialog::Open; a new one needs a row there at
// the same position.
enum class DialogType { Complete, Created, Error };

// Tells what has become of a ticket.
class QY_CompleteDialog : public Component {
public:
    // The number appears in the text for Complete; the other types ignore it.
    void Open(const std::string& ticketNumber, DialogType type);
    void OnClickCloseButton();
    Signal<DialogType>& OnCloseAsObservable() { return onClose; }

    void onStart() override;

private:
    Label *_title, *_messageText;
    CustomButton* mResultOk;
    WIDGETS(_title, _messageText, mResultOk)

    DialogType _type = DialogType::Complete;
    Signal<DialogType> onClose;
};

// The window in which a tester reads a ticket, says something about it and posts it.
class QY_ReporterView : public Component {
public:
    // Null is allowed and brings up the Error dialog instead of the form.
    void SetData(TicketPtr ticket);
    void OnClickPostButton();  // throws when there is nothing to post
    // Keeps the ticket and a running request; only a pending layout is given up.
    void OnClickCloseButton();
    void Fade(bool fadeIn);

    void OnEditEndSubject(const std::string& typed) { _postData.subject = typed; }
    void OnEditEndComment(const std::string& typed) { _postData.comment = typed; }
    void OnEditEndSSName(const std::string& typed) { screenShotName = typed; }
    void OnEditEndParentIssue(const std::string& typed);
    // The lists report a position, but the post data holds the enum's numeric value, so each of
    // these handlers converts it with idAt.
    void OnSelectedTracker(int index) { _postData.tracker_id = idAt<Tracker>(index); }
    void OnSelectedStatus(int index) { _postData.status_id = idAt<Status>(index); }
    void OnSelectedPriority(int index) { _postData.priority_id = idAt<Priority>(index); }
    void OnSelectedAssignedTo(int index) { _postData.assigned_to_id = idAt<AssignedTo>(index); }
    void OnSelectedCategory(int index) { _postData.category_id = idAt<Category>(index); }
    void OnSelectedFixedVersion(int index) {
        _postData.fixed_version_id = idAt<FixedVersion>(index);
    }
    const PostField& postData() const { return _postData; }

    void onStart() override;

private:
    template <class Enum>
    static int32_t idAt(int index) {
        return static_cast<int32_t>(EnumUtils::ElementAtEnum<Enum>(index));
    }
    Routine<> LayoutReflesh();
    void showScreenShot();
    void goBack();
    Lib::ObservableWebRequest::Form form() const;
    // Both parameters are taken by value: the routine outlives the call that starts it and keeps
    // them for as long as it waits.
    Routine<> post(TicketPtr ticket, Lib::ObservableWebRequest::Form form);

    Object *_connectingCircle, *_content, *_ssPreviewText;
    Label* _logPreviewText;
    CanvasGroup* _cGroup;
    QY_CompleteDialog* _dialog;
    Toggle* _ssPreviewToggle;
    Image *_ssPreview, *mEnlarged;
    TouchArea* mLargeView;
    ScrollBar* _scrollBar;
    InputField *mSubject, *mComment, *mShotName, *mParentIssue;
    std::array<QY_DropDown*, 6> mParam;  // by ParamType
    CustomButton *mTicketPost, *mTicketBack, *mTicketClose;
    WIDGETS(_connectingCircle, _content, _ssPreviewText, _logPreviewText, _cGroup, _dialog,
            _ssPreviewToggle, _ssPreview, mEnlarged, mLargeView, _scrollBar, mSubject, mComment,
            mShotName, mParentIssue, mParam, mTicketPost, mTicketBack, mTicketClose)

    TicketPtr _ticketData;
    TicketPtr mPosted;  // until the dialog that tells so is closed
    // Starts as a copy of the settings' defaults each time SetData runs its layout.
    PostField _postData;
    std::string screenShotName;
    // Kept apart so that closing can clear the first without breaking off a request in the second.
    // A filled mPosting also blocks a second post.
    Bag mShowing, mPosting;
};

}  // namespace game::QY
