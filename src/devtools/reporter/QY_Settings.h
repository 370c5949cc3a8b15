#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/helpers/EnumUtils.h"
#include "engine/records/Fields.h"

namespace game::QY {

enum class QY_LogType { Error = 1, Assert = 2, Warning = 4, Log = 8, Exception = 16 };
const EnumNames<QY_LogType>& enumNames(QY_LogType);

inline const char* trueOrFalse(bool value) {
    return value ? "True" : "False";
}

// What a tester may say about a ticket.
struct PostField {
    std::int32_t tracker_id = 0, status_id = 0, priority_id = 0, assigned_to_id = 0,
                 category_id = 0, fixed_version_id = 0, parent_issue_id = 0;
    std::string subject, comment, override_api_key;
    std::int32_t override_project_id = 0;
    bool create_ticket = false, dont_show_html = false;
    FIELDS(tracker_id, status_id, priority_id, assigned_to_id, category_id, fixed_version_id,
           parent_issue_id, subject, comment, override_api_key, override_project_id, create_ticket,
           dont_show_html)

    std::string CreateTicket() const { return trueOrFalse(create_ticket); }
    std::string DontShowHTML() const { return trueOrFalse(dont_show_html); }
};

// How the issue reporter works: QY_Settings.json of the tools' resources.
struct QY_Settings {
    static QY_Settings& Instance();  // without the file, one that is switched off
    static std::optional<QY_Settings> LoadData();

    bool IsEnable = false;
    std::string REDMINE_POST_URL = "/tools/logTransfer/test2.php";  // see toolAddress()
    PostField defaultPostData;
    bool IsCreateScreenShot = true;
    std::string Format = "RGB24";   // of screenshots; any other keeps their alpha
    std::int32_t targetLevels = 0;  // the QY_LogTypes that take one
    bool isCompress = true;
    float ComplessRatio = 0.5f;
    FIELDS(IsEnable, REDMINE_POST_URL, defaultPostData, IsCreateScreenShot, Format, targetLevels,
           isCompress, ComplessRatio)
};

}  // namespace game::QY
