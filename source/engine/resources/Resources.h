#pragma once

#include "engine/Service.h"
#include "engine/files/Bytes.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

// What the build made of content/, by path without ending: Load<Texture>("Textures/Pitch").
// An asset stays in memory while somebody holds it; asking again then gives the same one.
class Resources : public Service<Resources>
{
public:
    // Folders in the order of search; the first that has a file wins.
    explicit Resources(std::vector<std::string> folders);

    // None, with a message in the log, if it is missing or damaged.
    template <class T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::static_pointer_cast<T>(LoadAny(typeid(T), path));
    }

    // Read on another thread; the answer comes on the main thread, also when it is none.
    template <class T>
    void LoadLater(std::string_view path, std::function<void(std::shared_ptr<T>)> answer)
    {
        LoadAnyLater(typeid(T), path, [answer = std::move(answer)](std::shared_ptr<void> asset) {
            answer(std::static_pointer_cast<T>(std::move(asset)));
        });
    }

    bool                     GetExists(std::string_view path) const;                              // with its ending
    std::optional<Bytes>     ReadBytes(std::string_view path) const;                              // with its ending
    std::vector<std::string> GetPathsIn(std::string_view folder, std::string_view ending) const;  // sorted

    // How one kind of asset is made of its file. `Parse` runs on any thread; `Finish`, if given, on the main thread.
    struct Kind
    {
        std::string                                                                     ending;  // ".mesh"
        std::function<std::shared_ptr<void>(const Bytes& bytes, std::string_view path)> parse;
        std::function<void(void* asset)>                                                finish;
    };
    template <class T>
    void Register(Kind kind)
    {
        m_Kinds[typeid(T)] = std::move(kind);
    }

private:
    std::shared_ptr<void> LoadAny(std::type_index type, std::string_view path);
    void LoadAnyLater(std::type_index type, std::string_view path, std::function<void(std::shared_ptr<void>)> answer);

    std::vector<std::string>                             m_Folders;
    std::unordered_map<std::type_index, Kind>            m_Kinds;
    std::unordered_map<std::string, std::weak_ptr<void>> m_Loaded;
};
