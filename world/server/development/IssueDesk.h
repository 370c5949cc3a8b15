#pragma once

#include <set>
#include <string>

#include "server/core/HttpServer.h"

namespace world {

// Where developers report: the script that takes the issue reporter's tickets, and a tracker.
// Ticket N is kept in tickets/N of the folder, as fields.json and screen_shot.png.
class IssueDesk {
public:
    static constexpr const char* kTickets = "/tools/logTransfer/test2.php";
    static constexpr const char* kUploads = "/redmine/uploads.json";
    static constexpr const char* kIssues = "/redmine/issues.json";

    explicit IssueDesk(const std::string& folder) : mFolder(folder + "/tickets") {}

    // Which of the three it is a POST to; empty: none.
    static std::string pathOf(const HttpRequest& request);
    void answer(const HttpRequest& request, HttpAnswer& answer);

private:
    std::string takeTicket(const HttpRequest& request) const;
    std::string takeUpload(const HttpRequest& request);
    std::string takeIssue(const HttpRequest& request);

    std::string mFolder;
    std::set<std::string> mTokens;
    int mIssues = 0;
};

}  // namespace world
