#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "content/pack/Plan.h"

namespace pack {

struct Outcome {
    int made = 0;
    int kept = 0;
    std::vector<std::string> faults;
};

/// Carries out a plan in one folder: makes what is new or changed, on all cores, and removes what
/// nobody asks for any more. A second workshop in the same folder waits for the first.
class Workshop {
public:
    explicit Workshop(std::filesystem::path folder);
    ~Workshop();

    Workshop(const Workshop&) = delete;
    Workshop& operator=(const Workshop&) = delete;

    Outcome carryOut(const Plan& plan);

private:
    struct Made {
        std::string fingerprint;
        std::vector<std::string> paths;
    };
    using Manifest = std::map<std::string, Made>;

    Manifest readManifest() const;
    void writeManifest(const Manifest& manifest) const;
    bool isFresh(const Manifest& manifest, const Job& job) const;
    Made make(const Job& job) const;
    void removeLeftovers(const Manifest& before, const Manifest& after) const;

    std::filesystem::path folder_;
    int lock_ = -1;
};

}  // namespace pack
