#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;
using Texts = std::vector<std::string>;

Texts split(const std::string& text, char separator) {
    Texts parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
    return parts;
}

struct Library {
    std::string name;
    Texts folders;
    Texts links;

    bool holds(const std::string& file) const {
        return std::ranges::any_of(
            folders, [&](const std::string& folder) { return file.starts_with(folder + "/"); });
    }
};

/// The libraries as the build declares them, the lowest first.
class Borders {
public:
    Borders() {
        std::ifstream file(BORDERS);
        for (std::string line; std::getline(file, line);) {
            Texts parts = split(line, '|');
            parts.resize(3);
            libraries_.push_back({parts[0], split(parts[1], ';'), split(parts[2], ';')});
            byName_[parts[0]] = libraries_.size() - 1;
        }
    }

    std::set<std::string> names() const {
        std::set<std::string> names;
        for (const Library& library : libraries_) names.insert(library.name);
        return names;
    }
    std::string libraryOf(const std::string& file) const {
        for (const Library& library : libraries_) {
            if (library.holds(file)) return library.name;
        }
        return {};
    }
    bool mayUse(const std::string& user, const std::string& used) const {
        std::set<std::string> seen;
        Texts open = {user};
        while (!open.empty()) {
            const std::string name = open.back();
            open.pop_back();
            if (name == used) return true;
            const auto found = byName_.find(name);
            if (found == byName_.end() || !seen.insert(name).second) continue;
            const Texts& links = libraries_[found->second].links;
            open.insert(open.end(), links.begin(), links.end());
        }
        return false;
    }

private:
    std::vector<Library> libraries_;
    std::map<std::string, std::size_t> byName_;
};

fs::path root() {
    const char* given = std::getenv("QUILL_ROOT");
    return given ? given : ".";
}

/// Calls back with each file below the folder and each of our headers that it includes.
template <class Callback>
void eachInclude(const std::string& folder, Callback callback) {
    const std::regex include("#include \"([^\"]+)\"");
    for (const auto& entry : fs::recursive_directory_iterator(root() / folder)) {
        const fs::path& path = entry.path();
        if (path.extension() != ".cpp" && path.extension() != ".h") continue;
        const std::string file = path.lexically_relative(root()).generic_string();
        std::ifstream source(path);
        for (std::string line; std::getline(source, line);) {
            std::smatch match;
            if (std::regex_search(line, match, include)) callback(file, match[1].str());
        }
    }
}

TEST(Borders, AreCrossedOnlyWhereALinkLineSaysSo) {
    const Borders borders;
    std::set<std::string> users;
    for (const char* top :
         {"platform", "base", "wire", "economy", "rules", "client", "server", "content", "apps"}) {
        eachInclude(top, [&](const std::string& file, const std::string& name) {
            const std::string user = borders.libraryOf(file);
            if (user.empty()) return;  // a program, which may use all
            users.insert(user);
            const std::string used = borders.libraryOf(name);
            EXPECT_TRUE(borders.mayUse(user, used))
                << file << " (" << user << ") includes " << name << " (" << used << ")";
        });
    }
    EXPECT_EQ(users, borders.names());
}

/// Who can learn the folders one after the other never meets one that needs a later one.
TEST(Borders, FoldersFormNoCircle) {
    for (const std::string top : {"rules/state/", "rules/play/", "server/", "client/framework/",
                                  "client/core/", "client/views/"}) {
        // What lies in the top folder itself puts the others together.
        const auto folderOf = [&](const std::string& file) {
            const auto end = file.find('/', top.size());
            return file.starts_with(top) && end != std::string::npos ? file.substr(0, end) : "";
        };
        std::map<std::string, std::map<std::string, std::string>> uses;
        eachInclude(top, [&](const std::string& file, const std::string& name) {
            const std::string user = folderOf(file), used = folderOf(name);
            if (!user.empty() && !used.empty() && user != used) uses[user][used] = file;
        });
        // Folders that use none of those left are taken away, until all are or only circles remain.
        const auto isFree = [&](const auto& entry) {
            return std::ranges::none_of(
                entry.second, [&](const auto& used) { return uses.contains(used.first); });
        };
        while (std::erase_if(uses, isFree) > 0) {
        }
        for (const auto& [user, used] : uses) {
            for (const auto& [folder, file] : used) {
                if (uses.contains(folder)) ADD_FAILURE() << file << " needs " << folder;
            }
        }
    }
}

}  // namespace
