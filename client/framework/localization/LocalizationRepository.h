#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/TextMap.h"

namespace quill {

class Injector;
class LoadLocalizationFile;
class LocaleModel;
struct PackagedFiles;

/// Puts the values in the places marked "#*", from the left. Places without a value stay as they
/// are.
std::string fillPlaceholders(std::string text, const std::vector<std::string>& values);

/// The packaged texts by key: those of the player's language, and the English ones for what that
/// lacks.
class LocalizationRepository : public BusListener {
public:
    LocalizationRepository();
    ~LocalizationRepository() override;
    void postConstruct();

    /// The text of the key, its "#*" placeholders filled in order; empty when there is none.
    std::string getText(std::string_view key, const std::vector<std::string>& values = {}) const;
    bool textReady() const { return english_.isReady() && own_.isReady(); }
    /// Reads the texts of the player's language again, unless that is being done.
    void requestLoad();

private:
    /// All texts of one language.
    struct Folder {
        TextMap<std::string> texts;
        std::vector<std::shared_ptr<LoadLocalizationFile>> loaders;
        std::size_t filesLeft = 0;

        bool isReady() const { return filesLeft == 0; }
    };

    void readOwnLanguage();
    void read(Folder& folder, const std::string& language);
    void onFileRead(Folder& folder);

    Inject<Injector> injector_;
    Inject<PackagedFiles> packaged_;
    Inject<LocaleModel> locale_;
    Folder english_;
    Folder own_;
};

}  // namespace quill
