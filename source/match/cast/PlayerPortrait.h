#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/cast/PlayerPhotoBooth.h"

#include <optional>

class RawImage;

// A player's face on a card: the part Portrait of UI/Portrait. A silhouette stands in until the booth has taken the picture.
// It fills a rectangle of any shape: a tall one shows him down to the chest, a square one his head.
class PlayerPortrait : public Component
{
    REFLECTED(PlayerPortrait);

public:
    // In the team's kit for the chosen kind of match. Rows of a list may call it again with anybody else.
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
