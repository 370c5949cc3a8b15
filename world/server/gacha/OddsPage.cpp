/*
 * Builds the HTML page that shows a gacha's rules and odds, from the address that was asked for.
 * The address yields an id, the id a Title, and the Title its lots, which are handed on to write
 * first the rules and then the tables. Nothing here keeps state: each call writes into its own
 * stream and returns the text. The first lot is taken as the one that the rules promise, so the
 * page depends on the order in which Title::lots() lists them.
 */
#include "server/gacha/OddsPage.h"

#include <charconv>
#include <iomanip>
#include <sstream>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/gacha/Titles.h"
#include "server/hosts/WebPages.h"

namespace world {
namespace {

std::string nameOf(const Master& master, int item) {
    return textAt(master.need("item", item), "name");
}

std::string withCommas(int number) {
    std::string digits = std::to_string(number);
    // Works from the right, so that places still to be handled don't shift: 1234567 becomes
    // 1234,567 with end at 4, then 1,234,567 with end at 1, where the loop stops.
    for (size_t end = digits.size(); end > 3;) digits.insert(end -= 3, 1, ',');
    return digits;
}

void writeRules(std::ostream& page, const Master& master, const Title& title, const Lot& best) {
    page << "<ul>";
    // Only the first way to pay is looked at, so a free draw has to stand at the front of the list
    // to be mentioned.
    if (!title.one.empty() && title.one.front().item == Title::kFree) {
        page << "<li>1日に1回、無料で引けます。"
                "毎日、日本時間の0時に、また引けるようになります。</li>";
    }
    if (title.bonus > 0) {
        page << "<li>10回まとめて引くか、1回ずつ10回引くたびに、" << nameOf(master, title.featured)
             << "×" << title.bonus << "がつきます。</li>";
    }
    if (title.certainEvery > 0) {
        page << "<li>" << title.certainEvery << "回ごとに、" << best.name << "が確定します。</li>";
    }
    if (title.certainTries > 0) {
        page << "<li>はじめの" << title.certainTries << "回は、" << best.name
             << "が1枠確定します。10回まとめて引いても1回と数えます。</li>";
    }
    // Steps are numbered from 1 as they are written; a count still at 0 afterwards means that
    // there are none, and the line about starting over is left out.
    int number = 0;
    for (const Title::Step& step : title.steps) {
        page << "<li>STEP" << ++number << "：プリズム" << withCommas(step.price) << "個";
        if (step.bonus > 0)
            page << "、おまけに" << nameOf(master, title.featured) << "×" << step.bonus;
        page << "</li>";
    }
    if (number > 0) page << "<li>最後のステップのあとは、STEP1に戻ります。</li>";
    page << "<li>1回ごとに抽選します。同じものが重なることもあります。</li></ul>";
}

void writeOdds(std::ostream& page, const Master& master, const std::vector<Lot>& lots) {
    // A double, so that the division below keeps its fraction. Weights needn't add up to a fixed
    // sum: 40 out of 1000 gives 4.000%, and with 8 items in the lot 0.500% for each.
    double all = 0;
    for (const Lot& lot : lots) all += lot.weight;
    page << std::fixed << std::setprecision(3) << "<h2>提供割合</h2><table width='100%'>"
         << "<tr><th>種類</th><th>個数</th><th>割合</th><th>1種類あたり</th></tr>";
    for (const Lot& lot : lots) {
        const double percent = 100 * lot.weight / all;
        page << "<tr><td>" << lot.name << "</td><td class='n'>" << lot.number
             << "</td><td class='n'>" << percent << "%</td><td class='n'>"
             << percent / static_cast<double>(lot.items.size()) << "%</td></tr>";
    }
    page << "</table>";
    for (const Lot& lot : lots) {
        page << "<h2>" << lot.name << "（" << lot.items.size() << "種類）</h2><p>";
        for (int item : lot.items)
            page << (item == lot.items[0] ? "" : "、") << nameOf(master, item);
        page << "</p>";
    }
}

}  // namespace

std::optional<std::string> oddsPage(const Master& master, std::string_view target) {
    constexpr std::string_view kId = "&id=";
    const size_t at = target.find(kId);
    // Both parts must be there: the path at the very start, and an id that isn't the first
    // parameter, since its "&" is searched for too.
    if (!target.starts_with(std::string(WebPages::kPath) + "gachaDetail/gacha?") ||
        at == std::string_view::npos) {
        return std::nullopt;
    }
    int id = 0;
    // Reading ends at the first character that isn't a digit, so further parameters may follow. If
    // there is no number, or one too large for an int, id stays 0, which no title has.
    std::from_chars(target.data() + at + kId.size(), target.data() + target.size(), id);
    const Title* title = findTitle(id);
    if (!title) return std::nullopt;

    const std::vector<Lot> lots = title->lots(master);
    std::ostringstream page;
    page << "<!DOCTYPE html><html lang='ja'><head><meta charset='utf-8'>"
            "<style>.n, th + th { text-align: right } td, th { padding: 1px 10px }</style>"
            "</head><body><h1>"
         << title->name << "</h1>";
    writeRules(page, master, *title, lots.front());
    writeOdds(page, master, lots);
    page << "</body></html>";
    return page.str();
}

}  // namespace world
