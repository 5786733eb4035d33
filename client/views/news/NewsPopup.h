#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AnalyticsController;
struct BuildSettings;
class NewsItem;
class NewsManager;
class ServerConfigData;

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

}  // namespace quill
