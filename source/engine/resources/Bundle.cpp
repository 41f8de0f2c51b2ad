/*
 * Unpacks an archive from a file or from memory into a table of paths and contents, and announces
 * it to Resources. Load only finds the full path for a type and a path or short name; Resources
 * then does the loading.
 */
#include "engine/resources/Bundle.h"

#include "engine/Log.h"
#include "engine/files/Archive.h"

#include <atomic>

Bundle::Bundle()
{
    // Atomic, so that bundles created on several threads still get different numbers, from 1.
    static std::atomic<int> s_Count = 0;
    m_Number                        = ++s_Count;
}

std::shared_ptr<const Bundle> Bundle::Open(const std::filesystem::path& file)
{
    const std::optional<Bytes> archive = ReadFile(file);
    if (!archive)
        Log::Error("There is no bundle " + file.string() + ". Nothing of it can be loaded.");
    return archive ? Open(*archive, file.string()) : nullptr;
}

std::shared_ptr<const Bundle> Bundle::Open(BytesView archive, std::string_view name)
{
    std::optional<std::vector<ArchivedFile>> files = ReadArchive(archive);
    if (!files)
    {
        Log::Error("The bundle " + std::string(name) + " is damaged. Nothing of it can be loaded.");
        return nullptr;
    }

    const std::shared_ptr<Bundle> bundle(new Bundle);
    for (ArchivedFile& file : *files)
        bundle->m_Files.emplace(std::move(file.path), std::move(file.content));
    // Comes after the loop, so that Resources receives a bundle with its files in place.
    Resources::Get().Open(bundle);
    return bundle;
}

std::shared_ptr<void> Bundle::Load(std::type_index type, std::string_view pathOrName) const
{
    // "ui/Home" is found by its whole path or as "Home"; the first match wins. Paths come without
    // their ending, so the caller must leave it out.
    for (const std::string& path : GetPathsOf(type))
        if (path == pathOrName || std::string_view(path).substr(path.rfind('/') + 1) == pathOrName)
            return Resources::Get().Load(type, path);
    return nullptr;
}

std::vector<std::string> Bundle::GetPathsOf(std::type_index type) const
{
    std::vector<std::string> paths;
    // A type that Resources doesn't know gives an empty list, and so null from Load.
    if (const Resources::Kind* kind = Resources::Get().FindKind(type))
        for (const auto& [path, content] : m_Files)
            if (path.ends_with(kind->ending))
                paths.push_back(path.substr(0, path.size() - kind->ending.size()));
    return paths;
}
