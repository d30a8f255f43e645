// The app's folders, and a walk through one folder.
//
//     ZKGDir logs;
//     logs.FindFile(ZKGDir::GetCachePath() + "Log/*.log");
//     while (logs.findNextFile())
//         if (!logs.IsDirectory() && logs.GetLastWriteTime() < limit) ZKGDir::Remove(logs.GetFilePath());
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGDir {
public:
    static constexpr char NATIVE_SEPARATOR = '/';

    // The folders that the Java side hands over at start, as it wrote them; empty until then. The cache path
    // is the app's own folder in the external storage, with a separator at its end.
    static std::string GetAppPath();
    static std::string GetWritablePath();
    static std::string GetCachePath();
    static std::string GetLogPath();
    static std::string GetResourcePath();  // always empty: what comes with the app lies in the app path

    static bool Exists(const std::string& path);
    static bool MakeDir(const std::string& path);    // one level, for this user only
    static bool RemoveDir(const std::string& path);  // an empty one
    static bool Remove(const std::string& path);

    explicit ZKGDir(std::unique_ptr<IDirAdapter> adapter = CreateAdapterFactory()->CreateDirAdapter())
        : adapter_(std::move(adapter)) {}

    // Opens the folder of "folder/*.extension"; the walk starts before its first entry. "*" or no extension
    // lets every file pass. What a pattern leaves out, folder or extension, stays from the one before.
    bool FindFile(const std::string& pattern);
    // Folders always pass, "." and ".." among them. False at the end.
    bool findNextFile();
    void Close();

    // About the current entry. Without one: empty, false, 0.
    std::string GetRoot() const;  // the folder, with its separator
    std::string GetFileName() const;
    std::string getFileTitle() const;  // without the extension
    std::string GetFilePath() const;
    std::uint64_t GetFileSize() const;
    bool IsDots() const;
    bool IsDirectory() const;
    std::int64_t GetCreationTime()
        const;  // seconds since the epoch; where the system keeps none, of the last change
    std::int64_t GetLastAccessTime() const;
    std::int64_t GetLastWriteTime() const;

private:
    std::unique_ptr<IDirAdapter> adapter_;
};

}  // namespace ZKGPlatform
