#include "tools/clips/ClipStage.h"

#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "match/cast/CostumeLoader.h"
#include "match/cast/PlayerLook.h"
#include "match/cast/ShirtName.h"
#include "tools/clips/ClipRole.h"
#include "tools/clips/ResourceNames.h"

#include <algorithm>
#include <cmath>

REFLECT(ClipStage)
{
    Base<Component>();
    FIELD(m_Views);
    FIELD(m_Kit);
    FIELD(m_HearsPointer);
}

namespace
{
constexpr std::string_view FirstGround = "Merrowind_Stadium";

// All clothes of a player use these materials.
constexpr std::array<std::string_view, 2> KitMaterials{ "Materials/Kits/", "Materials/ShirtText/" };

// The actor's place, including the movement of his clip.
Vector3 GetPlace(const GameObject& actor)
{
    const GameObject* root = actor.FindPath("MainRoot");
    return (root ? *root : actor).GetTransform().GetPosition();
}
}

void ClipStage::OnStart()
{
    m_Grounds = FindGrounds();
    m_Ground  = static_cast<std::size_t>(std::ranges::find(m_Grounds, FirstGround) - m_Grounds.begin());
    if (m_Ground == m_Grounds.size())
        m_Ground = 0;
    for (VirtualCamera* camera : GameObject::FindAll<VirtualCamera>(true))
        m_MatchCameras.emplace_back(camera);
    LoadGround();
}

void ClipStage::LoadGround()
{
    if (m_Grounds.empty())
        return;
    if (!m_LoadedGround.empty())
        Scenes::Get().Unload(m_LoadedGround);
    m_LoadedGround = m_Grounds[m_Ground] + (m_IsNight ? "_Night" : "_Day");
    Scenes::Get().LoadOnTop(m_LoadedGround);
}

bool ClipStage::GetIsReady() const
{
    return m_LoadedGround.empty() || Scenes::Get().Find(m_LoadedGround);
}

void ClipStage::ChangeKit()
{
    std::vector<std::string> kits = FindNames("Materials/ShirtText", ".material");  // umpires have none
    if (kits.empty())
        return;
    const std::string old = m_Kit;
    const auto        now = std::ranges::find(kits, old);
    m_Kit                 = now == kits.end() || now + 1 == kits.end() ? kits.front() : *(now + 1);
    for (const std::string_view folder : KitMaterials)
    {
        const auto load = [&](const std::string& kit) { return Resources::Get().Load<Material>(std::string(folder) + kit); };
        const auto worn = load(old), next = load(m_Kit);
        for (Drawable* drawable : GameObject::FindAll<Drawable>(true))
            if (drawable->GetSharedMaterial() == worn)
                drawable->SetSharedMaterial(next);
    }
}

void ClipStage::MixJersey()
{
    const auto share  = [] { return Random::Other().Float(0.05f, 0.9f); };
    const auto color  = [&] { return Color{ share(), share(), share(), 1 }; };
    const auto jersey = CostumeLoader::LoadTexture("custom", { color(), color(), color(), color() });
    if (const auto worn = Resources::Get().Load<Material>(std::string(KitMaterials[0]) + m_Kit); worn && jersey)
        worn->SetTexture("_BaseMap", jersey);
}

// Changes build, face, hair, beard and arms, but not the kit.
void ClipStage::ChangePlayer()
{
    GameDataReader& tables = GameDataReader::Instance();
    if (tables.m_allPlayersDetailsDict.empty() && !tables.LoadData())
        return Log::Error("No other player is shown: see above which tables are missing.");
    std::vector<const PlayerDetails*> players;
    for (const auto& [name, squad] : tables.m_allPlayersDetailsDict)
        for (const PlayerDetails& player : squad)
            players.push_back(&player);
    if (players.empty())
        return;

    const auto     load = [&](std::string_view folder) { return Resources::Get().Load<Material>(std::string(folder) + m_Kit); };
    const TeamLook look{ .jersey    = load(KitMaterials[0]),
                         .sleeves   = load(KitMaterials[0]),
                         .lettering = load(KitMaterials[1]) };
    const PlayerDetails& next = *players[m_Player++ % players.size()];
    for (ClipRole* role : GameObject::FindAll<ClipRole>(true))
        if (role->GetGameObject().GetBelow<ShirtName>(true))  // umpires and stumps don't change
            Dress(role->GetGameObject(), next, look);
}

void ClipStage::OnFrame()
{
    const Input& input = Input::Get();
    if (input.GetWentDown(Key::Tab))
        m_View = (m_View + 1) % (m_Views.Get()->GetChildCount() + m_MatchCameras.size());
    if (input.GetWentDown(Key::F3) && !m_Grounds.empty())
        m_Ground = (m_Ground + 1) % m_Grounds.size();
    if (input.GetWentDown(Key::F4))
        m_IsNight = !m_IsNight;
    if (input.GetWentDown(Key::F3) || input.GetWentDown(Key::F4))
        LoadGround();
    if (input.GetWentDown(Key::F5))
        ChangeKit();
    if (input.GetWentDown(Key::F6))
        ChangePlayer();
    if (input.GetWentDown(Key::F7))
        MixJersey();
    if (m_HearsPointer)
        ReadPointer();
}

void ClipStage::ShowGround(std::size_t ground, bool isNight)
{
    m_Ground  = ground;
    m_IsNight = isNight;
    LoadGround();
}

void ClipStage::ReadPointer()
{
    constexpr float Step = 1.25f, Nearest = 0.5f, DegreesPerUnit = 0.25f;

    const Input&   input   = Input::Get();
    const Pointer& pointer = input.GetPointer();
    const float    steps   = input.GetScrolledLines().y + (input.GetIsRepeated(Key::PageUp) ? 1.0f : 0.0f) -
                        (input.GetIsRepeated(Key::PageDown) ? 1.0f : 0.0f);
    m_Nearer = std::clamp(m_Nearer * std::pow(Step, steps), Nearest, 1 / (Nearest * Nearest * Nearest));
    if (pointer.isHeld && !pointer.wentDown)
        m_Turned += (pointer.unitPosition - m_DraggedFrom) * DegreesPerUnit;
    m_DraggedFrom = pointer.unitPosition;
}

VirtualCamera* ClipStage::GetMatchCamera() const
{
    const std::size_t around = m_Views.Get()->GetChildCount();
    return m_View < around ? nullptr : m_MatchCameras[m_View - around].Get();
}

void ClipStage::Film(GameObject& actor)
{
    Camera* camera = Camera::GetMain();
    if (!camera)
        return;
    for (const Handle<VirtualCamera>& other : m_MatchCameras)
        if (other)
            other.Get()->GetGameObject().SetActive(other.Get() == GetMatchCamera());
    if (GetMatchCamera())
        FilmAsInMatch(actor, *camera);
    else
        FilmFromView(actor, m_Views.Get()->GetChild(m_View)->GetTransform(), *camera);
}

void ClipStage::FilmFromView(const GameObject& actor, const Transform& view, Camera& camera)
{
    // From a distance the camera stays level; the closer it is, the more it follows the hips up and down.
    constexpr float   HipsHeight = 0.95f;
    const GameObject* bone       = actor.FindPath("MainRoot/Root_J");
    const float       lower      = bone ? HipsHeight - bone->GetTransform().GetPosition().y : 0;
    const Vector3     sunk(0, std::max(0.0f, 1 - 1 / m_Nearer) * lower, 0);
    const Vector3     hips(0, HipsHeight, 0);
    const Quaternion  turn   = FromEulerDegrees({ 0, m_Turned.x, 0 }) * FromEulerDegrees({ m_Turned.y, 0, 0 });
    const Vector3     place  = hips + turn * (view.GetLocalPosition() - hips) / m_Nearer;
    const Transform&  person = actor.GetTransform();
    camera.SetFieldOfView(28);
    camera.GetTransform().SetPose(person.ToWorld(place) + GetPlace(actor) - person.GetPosition() - sunk,
                                  person.GetRotation() * turn * view.GetLocalRotation());
}

void ClipStage::FilmAsInMatch(GameObject& actor, Camera& camera)
{
    VirtualCamera& match = *GetMatchCamera();
    if (match.GetLookAt())
        match.SetLookAt(actor.FindPath("MainRoot") ? actor.FindPath("MainRoot") : &actor);
    camera.SetFieldOfView(match.GetFieldOfView() / m_Nearer);
    camera.GetTransform().SetPose(match.GetTransform().GetPosition(), match.Turn(Clock::Get().GetFrameSeconds()));
}

std::string ClipStage::GetWords() const
{
    std::string words;
    if (m_IsNight || (!m_Grounds.empty() && m_Grounds[m_Ground] != FirstGround))
        words += "  " + m_LoadedGround;
    if (const VirtualCamera* camera = GetMatchCamera())
        words += "  " + camera->GetGameObject().GetName();
    return words;
}
