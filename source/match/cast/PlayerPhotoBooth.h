#pragma once

#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "engine/Handle.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Component.h"
#include "match/cast/PlayerLook.h"

#include <list>
#include <memory>

class RenderTexture;
class Template;
class Texture;

// Takes head-and-shoulders portraits with one posed model, and keeps the latest ones. Cards use PlayerPortrait, which asks
// here.
class PlayerPhotoBooth : public Component
{
    REFLECTED(PlayerPhotoBooth);

public:
    static constexpr int         Width = 240, Height = 320;  // pixels; the background is transparent
    static constexpr std::size_t KeptPhotos = 48;            // 20 MB

    struct Sitter
    {
        PlayerDetails player;
        TeamInfo      team;
        bool          isInWhites = false;
    };

    // Created when first needed, and destroyed with its scene, as are the portraits that no card shows.
    static PlayerPhotoBooth& Get();

    // Null if the photo isn't taken yet. One frame has time for one photo at most: ask again in the next.
    std::shared_ptr<Texture> GetPhoto(const Sitter& sitter);

protected:
    void OnFrame() override { m_IsBusy = false; }

private:
    struct Photo
    {
        std::string              key;
        std::shared_ptr<Texture> picture;
    };

    bool                     OpenStudio();
    std::shared_ptr<Texture> TakePhoto(const Sitter& sitter, const std::string& key);

    std::shared_ptr<const Resources::Loading<Template>> m_Loading;  // of the studio

    Handle<GameObject>             m_Studio;    // active only while a photo is taken
    TeamLook                       m_Look;      // kept after a photo, so that the textures stay loaded for the next one
    std::shared_ptr<RenderTexture> m_Negative;  // twice the size, for smooth edges
    std::string                    m_LastKey;   // of the player in the last photo
    std::list<Photo>               m_Photos;    // the last one asked for comes first
    bool                           m_IsBusy = false;
};
