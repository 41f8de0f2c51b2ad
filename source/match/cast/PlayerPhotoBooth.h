#pragma once

#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <list>
#include <memory>

class RenderTexture;
class Texture;

// Takes head-and-shoulders portraits with one posed model, and keeps the latest. Cards use PlayerPortrait, which asks here.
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

    // Made when first needed. It goes with its scene, and so do the portraits that no card shows.
    static PlayerPhotoBooth& Get();

    // None if it has not been taken and another has in this frame: ask again in the next.
    std::shared_ptr<Texture> GetPhoto(const Sitter& sitter);

protected:
    void OnFrame() override { m_IsBusy = false; }

private:
    struct Photo
    {
        std::string              key;
        std::shared_ptr<Texture> picture;
    };

    std::shared_ptr<Texture> TakePhoto(const Sitter& sitter);

    Handle<GameObject>             m_Studio;  // active only for the moment of a photo
    Handle<GameObject>             m_Sitter;
    std::shared_ptr<RenderTexture> m_Negative;  // twice the size, for smooth edges
    std::list<Photo>               m_Photos;    // the last one asked for comes first
    bool                           m_IsBusy = false;
};
