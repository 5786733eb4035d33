#pragma once

#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "content/pack/Braces.h"

namespace pack {

/// A file of the finished content, by its path below the output folder.
struct Product {
    std::string path;
    std::string bytes;
};

/// Something to make from sources. It needs making only when its fingerprint changes.
struct Job {
    std::string name;
    std::string fingerprint;
    std::function<std::vector<Product>()> make;
    /// The folder of the code that makes it. That is a source too.
    std::string code = "pack";
};

/// All jobs that the sources ask for, and what is wrong with the sources.
struct Plan {
    std::vector<Job> jobs;
    /// Rows that follow from other sources, by the table that they belong to.
    std::map<std::string, std::vector<Values>> tableRows;
    /// Milliseconds from the beginning of an attack until something flies, by the look of the
    /// piece.
    std::map<std::string, std::string> shots;
    /// What tables may show: skeletons by name, pictures of sheets as "SHEET/NAME", single ones by
    /// their path.
    std::set<std::string> pictures;
    /// By which screens know pictures of sheets.
    std::set<std::string> pictureKeys;
    /// What tables and pieces may sound like.
    std::set<std::string> sounds;
    std::vector<std::string> faults;

    /// Lets one broken source stop only its own part of the plan. Several parts may read it; its
    /// fault is told once.
    template <typename Step>
    void attempt(Step step) {
        try {
            step();
        } catch (const std::exception& fault) {
            if (std::find(faults.begin(), faults.end(), fault.what()) == faults.end())
                faults.emplace_back(fault.what());
        }
    }
};

Plan planContent(const std::filesystem::path& sources);

}  // namespace pack
