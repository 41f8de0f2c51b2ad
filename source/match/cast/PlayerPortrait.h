#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/cast/PlayerPhotoBooth.h"

#include <optional>

class RawImage;

// A player's face on a card: the part Portrait of UI/Portrait. It shows a silhouette until PlayerPhotoBooth has taken the
// photo. A tall rectangle shows the player down to the chest, a square one the head.
class PlayerPortrait : public Component
{
    REFLECTED(PlayerPortrait);

public:
    // In the team's kit for the chosen kind of match. Rows of a list may call it again for another player.
    void Show(const PlayerDetails& player, int team);
    void Show(const PlayerDetails& player, const TeamInfo& team, bool isInWhites);
    void Clear();

protected:
    void OnLateFrame() override;

private:
    void ShowPhoto(std::shared_ptr<Texture> photo);

    Handle<RawImage>                        m_Photo;
    Handle<GameObject>                      m_Silhouette;
    std::optional<PlayerPhotoBooth::Sitter> m_Awaited;
};
