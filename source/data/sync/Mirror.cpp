#include "data/sync/Mirror.h"

#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

REFLECT(VyreX::FileData)
{
    FIELD(name);
    FIELD(ver);
    FIELD(url);
    FIELD(type);
}

REFLECT(VyreX::FileIndex)
{
    FIELD(Items);
}

namespace VyreX
{
namespace
{
constexpr std::string_view StagingMarker = "@#$$@###";
}

FileIndex FileIndex::Read(std::string_view json)
{
    FileIndex index;
    if (!json.empty() && !ReadJson(json, index).empty())
        Log::Error("An index of balancing files is damaged. What could be read of it counts.");
    // The server's names become file names on this device, so invalid ones are removed.
    std::erase_if(index.Items, [](const FileData& file) {
        return !GetIsBareName(file.name) || file.name == Mirror::IndexName || file.name.ends_with(StagingMarker);
    });
    return index;
}

const FileData* FileIndex::Find(std::string_view name) const
{
    const auto found = std::ranges::find(Items, name, &FileData::name);
    return found != Items.end() ? &*found : nullptr;
}

Mirror::Mirror(std::filesystem::path folder)
    : m_Folder(std::move(folder))
{
    Settle();
}

std::filesystem::path Mirror::GetStaged(const std::string& name) const
{
    return m_Folder / (name + std::string(StagingMarker));
}

bool Mirror::Replace(const std::vector<NewFile>& files)
{
    FileIndex index    = m_Index;
    bool      isStaged = true;
    for (const NewFile& file : files)
    {
        isStaged = isStaged && WriteFile(GetStaged(file.record.name), file.content);
        std::erase_if(index.Items, [&file](const FileData& old) { return old.name == file.record.name; });
        index.Items.push_back(file.record);
    }
    isStaged = isStaged && WriteFile(GetStaged(IndexName), WriteJson(index));
    Settle();
    return isStaged;
}

void Mirror::Settle()
{
    std::error_code ignored;  // files that can't be moved now are tried again at the next start
    const bool      isDecided = std::filesystem::is_regular_file(GetStaged(IndexName), ignored);
    for (const std::string& staged : ListFiles(m_Folder))
    {
        if (!staged.ends_with(StagingMarker) || m_Folder / staged == GetStaged(IndexName))
            continue;
        if (isDecided)
            std::filesystem::rename(m_Folder / staged, m_Folder / staged.substr(0, staged.size() - StagingMarker.size()),
                                    ignored);
        else
            std::filesystem::remove(m_Folder / staged, ignored);
    }
    if (isDecided)
        std::filesystem::rename(GetStaged(IndexName), m_Folder / IndexName, ignored);
    m_Index = FileIndex::Read(ReadTextFile(m_Folder / IndexName).value_or(""));
}

std::optional<std::string> Mirror::Read(const std::string& name) const
{
    return Find(name) ? ReadTextFile(m_Folder / name) : std::nullopt;
}
}
