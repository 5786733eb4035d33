#pragma once

#include <string>

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// What the scribe asks before a card is written or scraped off, and what came of it: a picture of
/// the desk with a few words below it.
class CraftingPopup : public SpecialPopupView {
protected:
    explicit CraftingPopup(std::string picture) : picture_(std::move(picture)) {}
    void init() override;

    void say(const std::string& text);
    /// Without buttons a tap anywhere closes it.
    void inform(const std::string& text);
    void ask(const std::string& text, const std::string& confirm, std::string_view confirmPicture,
             const std::string& cancel);
    /// The text of the key in the words of the currency, with the card and its price.
    std::string offer(const std::string& key) const;
    /// The ending of keys whose texts speak of card points.
    std::string points(bool isCP) const { return isCP ? ".cp" : ""; }
    bool usesPoints() const;

private:
    std::string picture_;
    Inject<ServerConfigData> server_;
};

class CraftConfirmPopup : public CraftingPopup {
public:
    CraftConfirmPopup() : CraftingPopup("create_confirm") {}
    void compose() override;
};
class CraftResultsPopup : public CraftingPopup {
public:
    CraftResultsPopup() : CraftingPopup("create_results") {}
    void compose() override;
};
class DisenchantConfirmPopup : public CraftingPopup {
public:
    DisenchantConfirmPopup() : CraftingPopup("disenchant_confirm") {}
    void compose() override;
};
class DisenchantResultsPopup : public CraftingPopup {
public:
    DisenchantResultsPopup() : CraftingPopup("disenchant_results") {}
    void compose() override;
};
class CleanupConfirmPopup : public CraftingPopup {
public:
    CleanupConfirmPopup() : CraftingPopup("disenchant_confirm") {}
    void compose() override;
};
class CleanupResultsPopup : public CraftingPopup {
public:
    CleanupResultsPopup() : CraftingPopup("cleanup_results") {}
    void compose() override;
};

}  // namespace quill
