/*
 * Shows a popup with the game's news in a scrolled column and up to two buttons that lead to
 * outside pages. The news is requested as a load step in init, so that the list can be there when
 * compose reads it from the news manager; if it is empty, a box with a message takes the column's
 * place. Buttons and stories open their addresses by sending an event. Once the popup has loaded,
 * the news is marked as read and the opening is tracked.
 */
#include <fmt/chrono.h>

#include "client/controller/MenuEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/news/NewsManager.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/config/BuildSettings.h"
#include "client/ui/Group.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/ListLayout.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/screens/MaudsBox.h"
#include "platform/tween/Clock.h"

namespace quill {

/// What is new in the game, and the ways to other players as far as there are any.
class NewsPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
    void loaded() override;

private:
    void addLinks(Group& page);
    std::shared_ptr<Group> makeColumn();
    std::string dateOf(const NewsItem& item) const;

    Inject<AnalyticsController> analytics_;
    Inject<BuildSettings> settings_;
    Inject<NewsManager> news_;
    Inject<ServerConfigData> serverConfig_;
    Inject<platform::Clock> clock_;
};

INJECTABLE(NewsPopup)

namespace {

constexpr const char* NEWS = "data";
constexpr double WIDTH = 500;
constexpr std::uint32_t LINK = 0x1D5FAE;

}  // namespace

void NewsPopup::init() {
    preloadBackground("background/qm_news_popup.png");
    preloadSheet("ui-options");
    // The step is entered before the request goes out, so that even an immediate answer finds it.
    // Both calls must use the same name, since the answer settles the step by it.
    addLoadStep(NEWS);
    news_->loadNews(completeOrAbandon(NEWS));
}

void NewsPopup::compose() {
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("news.title"), 291, 68, {.size = 40});
    addLinks(*page);
    if (news_->getNews().empty()) {
        // Centred where the column would be: that begins at 52 and is 500 wide, so half of the
        // width the box leaves free goes to its left.
        page->addPart<MaudsBox>(52 + (WIDTH - MaudsBox::SIZE.x) / 2, 220, localeText("news.none"));
        return;
    }
    const auto list = page->addScrolled(makeColumn(), 52, 108, WIDTH, 446);
    page->addArrows(list, {.back = {481, 50}, .on = {525, 44}, .step = 2, .rowHeight = 92});
}

void NewsPopup::addLinks(Group& page) {
    const std::string& chat = serverConfig_->chatLink;
    const std::string& community = serverConfig_->communityLink;
    // A fallback for the second button, used when the server names no community address. Without a
    // web site it stays empty, and the button is left out.
    const std::string forum = settings_->webSite.empty() ? "" : settings_->webSite + "/forum";
    const struct {
        const char* text;
        std::string address;
        const char* use;
    } links[] = {{chat.find("discord") == chat.npos ? "news.twitter" : "news.discord", chat,
                  "News_Link_Chat"},
                 {"news.forum", community.empty() ? forum : community, "News_Link_Forum"}};
    // The starting value also tells that no button has been placed yet, so the heading appears
    // once, and not at all when both addresses are empty. With both links the buttons stand at 198
    // and 282; the forum alone moves up to 198.
    double y = 198;
    for (const auto& [text, address, use] : links) {
        if (address.empty()) continue;
        if (y == 198) page.addLabel(localeText("news.linksHeader"), 708, 146, {.size = 26});
        // The callback copies the address and the tracking name, because the table of links is
        // gone by the time somebody taps.
        page.addButton("newsLinkButton", localeText(text), 594, y,
                       {.size = 24, .sound = ClickSounds::NAVIGATE},
                       [this, address = address, use = use] {
                           analytics_->track(use);
                           send(ExternalURLEvent::OPEN, {address});
                       });
        y += 84;
    }
}

std::shared_ptr<Group> NewsPopup::makeColumn() {
    constexpr double BETWEEN = 22;
    const auto column = makeGroup();
    double y = 0;
    // Places a text at the running height, then moves that on by the text's own height, which
    // depends on how it wraps. Parts 30, 22 and 60 high start at 0, 30 and 52, and the next item
    // follows at 112 plus the gap, which is 134.
    const auto add = [&](const std::string& text, const TextStyle& style) {
        const auto part = column->addText(text, 0, y, style);
        y += part->height();
        return part;
    };
    for (const NewsItem& item : news_->getNews()) {
        add(item.subject, {.align = platform::TextAlign::LEFT, .width = WIDTH});
        add(dateOf(item), {.size = 20,
                           .color = Letters::BROWN,
                           .align = platform::TextAlign::LEFT,
                           .width = WIDTH});
        const auto body = add(item.text(), {.size = 22,
                                            .color = Letters::BROWN,
                                            .align = platform::TextAlign::LEFT,
                                            .width = WIDTH});
        if (const std::string address = item.address(); !address.empty()) {
            const auto link = add(
                localeText("news.readOn"),
                {.size = 22, .color = LINK, .align = platform::TextAlign::LEFT, .width = WIDTH});
            // A tap on the body does the same as one on the line below it. Items without an
            // address get no such line, and their body stays plain text.
            for (const auto& part : {body, link}) {
                onTap(*part, [this, address] { send(ExternalURLEvent::OPEN, {address}); });
            }
        }
        y += BETWEEN;
    }
    return column;
}

/// By the player's own calendar, as 3/7/2026.
std::string NewsPopup::dateOf(const NewsItem& item) const {
    // The offset is in minutes and is positive west of Greenwich, hence the subtraction: with -60,
    // 23:30 UTC becomes 00:30 of the next day. gmtime then splits the shifted value without
    // applying a time zone again.
    const auto date = fmt::gmtime(std::time_t(item.time) - clock_->timeZoneOffset() * 60);
    // Months count from 0 and years from 1900, so 2 and 126 are written as 3 and 2026.
    return fmt::format("{}/{}/{}", date.tm_mon + 1, date.tm_mday, date.tm_year + 1900);
}

void NewsPopup::loaded() {
    // Neither call asks whether there was any news, so an empty popup counts as read and opened
    // too.
    news_->newsRead();
    analytics_->track("News_Opened");
}

}  // namespace quill
