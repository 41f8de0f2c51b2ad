#include "match/cast/PlayerPhotoBooth.h"

#include "engine/animation/Clip.h"
#include "engine/animation/Rig.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/cast/PlayerLook.h"

#include <fmt/format.h>

REFLECT(PlayerPhotoBooth)
{
    FIELD(m_Studio);
    FIELD(m_Sitter);
}

namespace
{
Handle<PlayerPhotoBooth> s_Booth;

// Everything that shows in a portrait. A player's id won't do: his look can be edited.
std::string GetPhotoKey(const PlayerPhotoBooth::Sitter& sitter)
{
    const PlayerDetails& player = sitter.player;
    return fmt::format("{} {} {} {} {} {} {} {} {}", sitter.team.m_JerseyFileName, sitter.team.m_Sign, sitter.isInWhites,
                       player.ID, GetFaceName(player), player.FaceBlendIndex, player.HairType, player.BeardType,
                       player.ArmSleeveID);
}
}

PlayerPhotoBooth& PlayerPhotoBooth::Get()
{
    if (!s_Booth)
        s_Booth = Resources::Get().Load<Template>("UI/Pictures/PhotoBooth")->Instantiate().Get<PlayerPhotoBooth>();
    return *s_Booth.Get();
}

std::shared_ptr<Texture> PlayerPhotoBooth::GetPhoto(const Sitter& sitter)
{
    const std::string key = GetPhotoKey(sitter);
    if (const auto kept = std::ranges::find(m_Photos, key, &Photo::key); kept != m_Photos.end())
    {
        m_Photos.splice(m_Photos.begin(), m_Photos, kept);
        return kept->picture;
    }
    if (std::exchange(m_IsBusy, true))
        return nullptr;

    m_Photos.push_front({ key, TakePhoto(sitter) });
    if (m_Photos.size() > KeptPhotos)
        m_Photos.pop_back();
    return m_Photos.front().picture;
}

std::shared_ptr<Texture> PlayerPhotoBooth::TakePhoto(const Sitter& sitter)
{
    const auto photo = std::make_shared<RenderTexture>(Width, Height, true);
    if (!Device::Get().GetCanDraw())
        return photo;

    GameObject& studio = *m_Studio.Get();
    GameObject& model  = *m_Sitter.Get();
    Camera&     camera = *studio.GetBelow<Camera>(true);
    studio.SetActive(true);
    if (!m_Negative)
    {
        m_Negative = std::make_shared<RenderTexture>(2 * Width, 2 * Height);
        camera.SetTarget(m_Negative);
        Rig(model).Show(Resources::Get().Load<Clip>("Clips/Portraits/Headshot"), 0, false);
    }

    Dress(model, sitter.player, TeamLook::MakeOwn(sitter.team, sitter.isInWhites));
    for (SkinnedMeshRenderer* piece : model.GetAllBelow<SkinnedMeshRenderer>())
        piece->SetFarMesh(nullptr);  // a portrait has all its detail at the lowest quality too
    camera.DrawNow();
    photo->CopyFrom(*m_Negative);
    studio.SetActive(false);
    return photo;
}
