#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VyreX
{
// A row of the server's Index.txt: { "Items": [{ "name": "Prices.json", "ver": 3 }] }
struct FileData
{
    std::string name;
    float       ver = 0;  // larger is newer
    std::string url;      // empty: beside the index
    std::string type;     // "Texture", "merge" (lines to add to the existing file), or anything else for a plain file
};

struct FileIndex
{
    std::vector<FileData> Items;

    // Leaves out rows whose names aren't valid file names.
    static FileIndex Read(std::string_view json);

    const FileData* Find(std::string_view name) const;
};

// The server's files on this device, and their index. All files of a group change together, even if the game is killed: new
// files are first written beside the old ones, and they count as soon as the new index, which is written last, is there.
class Mirror
{
public:
    static constexpr const char* IndexName = "Index.txt";

    // Finishes or drops a change that the last run has interrupted.
    explicit Mirror(std::filesystem::path folder);

    struct NewFile
    {
        FileData    record;
        std::string content;
    };
    // False if the disk refuses; the old files stay.
    [[nodiscard]] bool Replace(const std::vector<NewFile>& files);

    const FileData*              Find(std::string_view name) const { return m_Index.Find(name); }
    std::optional<std::string>   Read(const std::string& name) const;  // none if the index doesn't list it
    const std::filesystem::path& GetFolder() const { return m_Folder; }

private:
    std::filesystem::path GetStaged(const std::string& name) const;
    void                  Settle();

    std::filesystem::path m_Folder;
    FileIndex             m_Index;
};
}
