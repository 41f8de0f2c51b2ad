/*
 * Takes portraits on demand and keeps them in a list ordered by last use. GetPhoto looks there
 * first; on a miss it may make one attempt per frame, which loads the studio, dresses its single
 * model and draws it. A step that isn't ready gives null, and the caller asks again later. OnFrame
 * clears m_IsBusy, which permits the next attempt.
 */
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

#include <chrono>
#include <fmt/format.h>

REFLECT(PlayerPhotoBooth)
{}

namespace
{
constexpr std::chrono::milliseconds LongestWork{ 8 };

Handle<PlayerPhotoBooth> s_Booth;

// Everything that is visible in a portrait. The id isn't enough, because players can be edited.
std::string GetPhotoKey(const PlayerPhotoBooth::Sitter& sitter)
{
    const PlayerDetails& player = sitter.player;
    // Anything new that Dress makes visible must be added here too, or an edited player keeps
    // getting his old picture.
    return fmt::format("{} {} {} {} {} {} {} {} {}", sitter.team.m_JerseyFileName, sitter.team.m_Sign, sitter.isInWhites,
                       player.ID, GetFaceName(player), player.FaceBlendIndex, player.HairType, player.BeardType,
                       player.ArmSleeveID);
}
}

PlayerPhotoBooth& PlayerPhotoBooth::Get()
{
    if (!s_Booth)
        s_Booth = &GameObject::Create("PhotoBooth").Add<PlayerPhotoBooth>();
    return *s_Booth.Get();
}

std::shared_ptr<Texture> PlayerPhotoBooth::GetPhoto(const Sitter& sitter)
{
    const std::string key = GetPhotoKey(sitter);
    if (const auto kept = std::ranges::find(m_Photos, key, &Photo::key); kept != m_Photos.end())
    {
        // Relinks the node without copying it, so `kept` is still valid below.
        m_Photos.splice(m_Photos.begin(), m_Photos, kept);
        return kept->picture;
    }
    if (std::exchange(m_IsBusy, true) || !OpenStudio())
        return nullptr;

    std::shared_ptr<Texture> photo = TakePhoto(sitter, key);
    if (!photo)
        return nullptr;
    m_Photos.push_front({ key, std::move(photo) });
    // The 49th photo drops the one that was asked for longest ago; whoever still holds its pointer
    // keeps that picture alive.
    if (m_Photos.size() > KeptPhotos)
        m_Photos.pop_back();
    return m_Photos.front().picture;
}

bool PlayerPhotoBooth::OpenStudio()
{
    if (m_Studio)
        return true;
    if (!m_Loading)
        m_Loading = Resources::Get().StartLoading<Template>("UI/Pictures/PhotoBooth");
    if (!m_Loading->asset)
        return false;
    m_Studio = &m_Loading->asset->Instantiate(&GetGameObject());
    m_Loading.reset();
    return true;
}

std::shared_ptr<Texture> PlayerPhotoBooth::TakePhoto(const Sitter& sitter, const std::string& key)
{
    const auto photo = std::make_shared<RenderTexture>(Width, Height, true);
    // The blank photo counts as taken: it is kept under its key, so callers stop asking.
    if (!Device::Get().GetCanDraw())
        return photo;

    GameObject& studio = *m_Studio.Get();
    GameObject& model  = *studio.FindPath("Sitter");
    Camera&     camera = *studio.GetBelow<Camera>(true);
    studio.SetActive(true);
    if (!m_Negative)
    {
        m_Negative = std::make_shared<RenderTexture>(2 * Width, 2 * Height);
        camera.SetTarget(m_Negative);
        camera.SetIsPatient(true);
        Rig(model).Show(Resources::Get().Load<Clip>("Clips/Portraits/Headshot"), 0, false);
    }

    const auto start = std::chrono::steady_clock::now();
    TeamLook   look  = TeamLook::MakeOwn(sitter.team, sitter.isInWhites);
    Dress(model, sitter.player, look);
    m_Look = std::move(look);
    // A new kit was read from disk, which is enough work for one frame.
    if (std::exchange(m_LastKey, key) != key && std::chrono::steady_clock::now() - start > LongestWork)
    {
        studio.SetActive(false);
        return nullptr;
    }
    for (SkinnedMeshRenderer* piece : model.GetAllBelow<SkinnedMeshRenderer>())
        piece->SetFarMesh(nullptr);  // a portrait has all its detail at the lowest quality too
    camera.DrawNow();
    studio.SetActive(false);
    // Null isn't kept, so an incomplete drawing is tried again.
    if (!camera.GetIsComplete())
        return nullptr;
    photo->CopyFrom(*m_Negative);
    return photo;
}
