// Folders as any Unix has them.
#pragma once

#include <dirent.h>

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

// FindFile only opens the folder, so findNextFile must succeed once before the getters have an
// entry to describe. When it returns false the entry is gone, but root_ stays.
class ZKGDirAdapter_Unix : public IDirAdapter {
public:
    bool FindFile(const std::string& pattern) override;
    bool findNextFile() override;
    void Close() override;

    std::string GetRoot() const override { return root_; }
    std::string GetFileName() const override { return name_; }
    std::string GetFilePath() const override;
    std::string getFileTitle() const override;
    std::uint64_t GetLength() const override;
    bool IsDots() const override { return name_ == "." || name_ == ".."; }
    bool IsDirectory() const override;
    std::int64_t GetCreationTime() const override;
    std::int64_t GetLastAccessTime() const override;
    std::int64_t GetLastWriteTime() const override;

    bool MakeDir(const std::string& path) override;
    bool RemoveDir(const std::string& path) override;
    bool Remove(const std::string& path) override;
    bool Exists(const std::string& path) const override;
    char GetNativeSeparator() const override { return '/'; }

private:
    struct CloseFolder {
        // unique_ptr calls this for a folder that is open only, so closedir gets no null.
        void operator()(DIR* folder) const { closedir(folder); }
    };

    std::unique_ptr<DIR, CloseFolder> folder_;
    // Ends with its separator, so that name_ can follow directly.
    std::string root_;
    // Without the dot; when empty or "*" it lets each name pass.
    std::string extension_;
    std::string name_;  // of the current entry
};

}  // namespace ZKGPlatform
