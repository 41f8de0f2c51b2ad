#include "presentation/scoreboard/DifficultyStars.h"

#include "core/defines/MatchSettings.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "match/gameplay/MatchDifficulty.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(DifficultyStars)
{
    FIELD(m_Label);
    FIELD(m_Stars);
}

void DifficultyStars::OnEnable()
{
    constexpr Color      Lit{ 1, 0.773f, 0.239f, 1 }, Unlit{ 1, 1, 1, 0.22f };
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* settings = game ? game->GetMatchSettings() : nullptr;
    if (!settings)
        return;
    // Online there is no difficulty.
    if (!game->IsSinglePlayer())
        return GetGameObject().SetActive(false);
    SetWords(m_Label, GetDifficultyLabel(*settings));
    int left = GetDifficultyStars(*settings);
    for (const Handle<Icon>& star : m_Stars)
        if (star)
            star.Get()->SetColor(left-- > 0 ? Lit : Unlit);
}
