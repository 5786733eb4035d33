/*
 * Gives a test a folder of its own on the disk, and reads whole files as text.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

namespace test {

/// An empty folder that is gone after the test.
class Folder {
public:
    Folder() {
        std::string name = std::filesystem::temp_directory_path() / "quillmarch-test-XXXXXX";
        path = mkdtemp(name.data());
    }
    ~Folder() { std::filesystem::remove_all(path); }
    // A copy would remove the same folder a second time.
    Folder(const Folder&) = delete;
    Folder& operator=(const Folder&) = delete;

    std::filesystem::path path;
};

inline std::string readFile(const std::filesystem::path& file) {
    std::ostringstream text;
    // A file that can't be opened yields an empty text.
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
}

}  // namespace test
