// A new folder, which the destructor deletes together with the files that the game has put next to it.
#pragma once

#include <filesystem>
#include <string>

class TempFolder {
public:
    TempFolder() {
        // A folder in memory is quicker.
        const std::filesystem::path memory = "/dev/shm";
        const std::filesystem::path parent =
            std::filesystem::is_directory(memory) ? memory : std::filesystem::temp_directory_path();
        std::string pattern = (parent / "simmerloft-XXXXXX").string();
        if (!mkdtemp(pattern.data())) throw std::runtime_error("no folder for the test");
        Path = pattern + "/own";
        std::filesystem::create_directory(Path);
    }
    ~TempFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(std::filesystem::path(Path).parent_path(), ignored);
    }
    TempFolder(const TempFolder&) = delete;

    std::string operator/(const std::string& name) const { return Path + "/" + name; }

    std::string Path;
};
