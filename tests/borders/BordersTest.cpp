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

TEST(Borders, AreCrossedOnlyWhereALinkLineSaysSo) {
    const char* given = std::getenv("QUILL_ROOT");
    const fs::path root = given ? given : ".";
    const Borders borders;
    const std::regex include("#include \"([^\"]+)\"");
    std::set<std::string> users;
    for (const char* top :
         {"platform", "base", "wire", "economy", "rules", "client", "server", "content", "apps"}) {
        for (const auto& entry : fs::recursive_directory_iterator(root / top)) {
            const fs::path& path = entry.path();
            if (path.extension() != ".cpp" && path.extension() != ".h") continue;
            const std::string file = path.lexically_relative(root).generic_string();
            const std::string user = borders.libraryOf(file);
            if (user.empty()) continue;  // a program, which may use all
            users.insert(user);
            std::ifstream source(path);
            for (std::string line; std::getline(source, line);) {
                std::smatch match;
                if (!std::regex_search(line, match, include)) continue;
                const std::string name = match[1];
                const std::string used = borders.libraryOf(name);
                EXPECT_TRUE(borders.mayUse(user, used))
                    << file << " (" << user << ") includes " << name << " (" << used << ")";
            }
        }
    }
    EXPECT_EQ(users, borders.names());
}

}  // namespace
