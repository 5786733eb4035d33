#pragma once

#include <functional>
#include <string>

#include "base/Inject.h"
#include "base/TextMap.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Tweener;
}

namespace quill {

class Debug;
struct PackagedFiles;

/// Reads one file of texts in a later frame, and again when that fails. Its end stops it.
class LoadLocalizationFile {
public:
    /// Calls back when the file's texts are in the index.
    void load(const std::string& path, TextMap<std::string>& index, std::function<void()> callback);

private:
    void readLater(double seconds);
    void read();

    Inject<PackagedFiles> packaged_;
    Inject<platform::Tweener> tweener_;
    Inject<Debug> debug_;
    std::string path_;
    TextMap<std::string>* index_ = nullptr;
    std::function<void()> callback_;
    int failures_ = 0;
    platform::Lifetime life_;
};

}  // namespace quill
