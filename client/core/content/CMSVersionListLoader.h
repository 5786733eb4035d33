#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"

namespace quill {

class ILocalStorage;

/// The content versions that are kept on the device, the oldest first.
class CMSVersionListLoader {
public:
    std::vector<std::string> get() const;
    void add(const std::string& version);
    void remove(const std::string& version);

private:
    void save(const std::vector<std::string>& versions);

    Inject<ILocalStorage> storage_;
};

}  // namespace quill
