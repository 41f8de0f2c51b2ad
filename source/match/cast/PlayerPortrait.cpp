#include "match/cast/PlayerPortrait.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/UiRect.h"
#include "match/cast/MatchTeams.h"

REFLECT(PlayerPortrait)
{
    FIELD(m_Photo);
    FIELD(m_Silhouette);
}

namespace
{
// The part of a photo that fills a rectangle. Only the chest may be cut off, never the hair.
Rectangle CropPortrait(Vector2 size)
{
    const float widerBy = size.x / size.y * PlayerPhotoBooth::Height / PlayerPhotoBooth::Width;
    return widerBy > 1 ? Rectangle{ 0, 0, 1, 1 / widerBy } : Rectangle{ (1 - widerBy) / 2, 0, widerBy, 1 };
}
}

void PlayerPortrait::Show(const PlayerDetails& player, int team)
{
    Show(player, FindTeam(team).value_or(TeamInfo()), GetIsInWhites());
}

void PlayerPortrait::Show(const PlayerDetails& player, const TeamInfo& team, bool isInWhites)
{
    ShowPhoto(nullptr);
    m_Awaited = { player, team, isInWhites };
}

void PlayerPortrait::Clear()
{
    ShowPhoto(nullptr);
    m_Awaited.reset();
}

// Called only for visible cards. A photo that PlayerPhotoBooth has kept appears in the same frame.
void PlayerPortrait::OnLateFrame()
{
    if (m_Awaited)
        if (std::shared_ptr<Texture> photo = PlayerPhotoBooth::Get().GetPhoto(*m_Awaited))
        {
            ShowPhoto(std::move(photo));
            m_Awaited.reset();
        }
}

void PlayerPortrait::ShowPhoto(std::shared_ptr<Texture> photo)
{
    m_Silhouette.Get()->SetActive(!photo);
    if (photo)
        m_Photo.Get()->SetPart(CropPortrait(glm::max(UiRect::Of(GetGameObject()).GetSize(), Vector2(1))));
    m_Photo.Get()->SetTexture(std::move(photo));
}
