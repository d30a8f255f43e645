// The client's files: packaged resources, which are found by name, and the player's own, in a writable
// folder.
//
//     files().setRoot("/usr/share/zozuv");                  // where the packaged resources lie
//     files().addSearchPath("UI");                          // below the root, asked after it
//     files().addSearchPathInFront(downloads);              // asked before everything else
//     std::string scene = files().read("MainUI/Home.csb");  // found as "UI/MainUI/Home.csb"
//     files().write(files().writable() + "settings", bytes);
//
// Names are looked for, in this order: in the paths put in front (the latest first), in the root, in the
// paths added after it. An absolute path names itself. What changes files takes absolute paths only.
// Main thread only.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/WholeFile.h"

namespace engine {

class Files;
Files& files();

class Files {
public:
    // Until the program names it, the root is $ZOZUV_ASSETS, or the folder "assets" beside the program. Until it names a
    // writable folder, there is a temporary one of this process, which goes with it.
    Files();
    ~Files();

    void setRoot(std::string_view folder);
    const std::string& root() const { return root_; }  // ends in "/"
    void setWritable(std::string_view folder);  // made when it isn't there
    const std::string& writable();              // ends in "/"
    void addSearchPath(std::string_view folder);
    void addSearchPathInFront(std::string_view folder);

    // Found names are remembered; `purgePaths` forgets them, after files came by another way than this class.
    std::string fullPath(std::string_view name);  // "" when there is no such file
    bool exists(std::string_view name) { return !fullPath(name).empty(); }
    void purgePaths();

    std::string read(std::string_view name);  // all bytes; none when the file is missing
    // The old file stays whole until the new one is complete.
    bool write(const std::string& path, std::string_view bytes, base::Disk disk = base::Disk::Wait);
    // The packaged file as it is now, at a place of its own, for those who read it by themselves.
    bool unpack(std::string_view name, const std::string& path);
    bool remove(const std::string& path);
    bool rename(const std::string& from, const std::string& to);  // replaces what is there
    bool makeFolder(const std::string& path);                     // with its parents; true when it stands

    // As when the program started: neither files of the player's nor other places for those of the game.
    void reset();

private:
    friend Files& files();
    void dropTemporary();

    std::string root_, writable_;
    bool temporary_ = false;
    std::vector<std::string> searched_{""};  // below the root, or absolute
    std::unordered_map<std::string, std::string> found_;
};

}  // namespace engine
