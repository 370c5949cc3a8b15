/*
 * Shows a gacha's page in a web view inside the dialog's frame, either from the address in the
 * argument or from a page fetched and kept as a local file.
 */
#include "shop/gacha/DialogGachaDetail.h"

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/settings/LocalFolders.h"
#include "engine/app/App.h"
#include "engine/io/Files.h"

namespace game {
namespace {

std::string localPage() {
    return LocalFolders::persistent() + "/gacha_detail.html";
}

}  // namespace

void DialogGachaDetail::OnEnabledScreen() {
    closeWith({mButtonClose});
    const auto* wanted = argument<ArgumentDialogGachaDetailParam>();
    load(wanted ? wanted->url : "");
}

void DialogGachaDetail::load(const std::string& url) {
    // load() may run again while the dialog is open, so the old view goes first.
    imageFrame->destroyChildren();
    Object& webViewObject =
        App::get().layouts.load("layouts/WebFrame.xml")->instantiate(*imageFrame);
    webViewObject.setSize(imageFrame->size());
    WebView& view = *webViewObject.get<WebView>();
    view.localFile = localPage();
    view.load(url);
}

Routine<> DialogGachaDetail::prepareHtml(int32_t gacha_id) {
    const TextAsset page = co_await DataLoader::AssetDataLoadAsync<TextAsset>(
        text(AppDefine::COMMON_URL, "webview-inapp/html/gacha/dummy_", gacha_id, ".html"));
    // If the fetch or the write fails, nothing is loaded and the frame stays as it is.
    if (page && files::write(localPage(), *page)) load("file://" + localPage());
}

}  // namespace game
