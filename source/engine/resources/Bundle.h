#pragma once

#include "engine/resources/Resources.h"

// A zip file with resources, such as a downloaded stadium. While it exists, Resources searches it before the installation.
// Assets that were loaded from it stay valid afterwards.
class Bundle
{
public:
    // None, with a message in the log, if the file is damaged.
    static std::shared_ptr<const Bundle> Open(const std::filesystem::path& file);
    static std::shared_ptr<const Bundle> Open(BytesView archive, std::string_view name);

    // By path, or only by name: "Textures/Pitch" or "Pitch".
    template <class T>
    std::shared_ptr<T> Load(std::string_view pathOrName) const
    {
        return std::static_pointer_cast<T>(Load(typeid(T), pathOrName));
    }

    template <class T>
    std::vector<std::shared_ptr<T>> LoadAll() const
    {
        std::vector<std::shared_ptr<T>> assets;
        for (const std::string& path : GetPathsOf(typeid(T)))
            if (std::shared_ptr<T> asset = Resources::Get().Load<T>(path))
                assets.push_back(std::move(asset));
        return assets;
    }

    const std::map<std::string, Bytes, std::less<>>& GetFiles() const { return m_Files; }
    int                                              GetNumber() const { return m_Number; }  // unique

private:
    Bundle();

    std::shared_ptr<void>    Load(std::type_index type, std::string_view pathOrName) const;
    std::vector<std::string> GetPathsOf(std::type_index type) const;  // without endings

    std::map<std::string, Bytes, std::less<>> m_Files;
    int                                       m_Number;
};
