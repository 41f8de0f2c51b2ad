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
    std::string type;     // "Texture", "merge" (its lines are added to what is here), or anything else for a plain file
};

struct FileIndex
{
    std::vector<FileData> Items;

    // Without the rows whose names could not be those of files.
    static FileIndex Read(std::string_view json);

    const FileData* Find(std::string_view name) const;
};

// The server's files on this device, with their index. A group of files changes as a whole, even if the game is killed
// meanwhile: all are staged beside their old ones, and the staged index, which comes last, decides that they count.
class Mirror
{
public:
    static constexpr const char* IndexName = "Index.txt";

    // Finishes or forgets the change that the last run left behind.
    explicit Mirror(std::filesystem::path folder);

    struct NewFile
    {
        FileData    record;
        std::string content;
    };
    // False if the disk refuses; the old files then stay.
    [[nodiscard]] bool Replace(const std::vector<NewFile>& files);

    const FileData*              Find(std::string_view name) const { return m_Index.Find(name); }
    std::optional<std::string>   Read(const std::string& name) const;  // none unless the index has it
    const std::filesystem::path& GetFolder() const { return m_Folder; }

private:
    std::filesystem::path GetStaged(const std::string& name) const;
    void                  Settle();

    std::filesystem::path m_Folder;
    FileIndex             m_Index;
};
}
