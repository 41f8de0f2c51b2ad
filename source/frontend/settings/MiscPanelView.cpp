#include "frontend/settings/MiscPanelView.h"

#include "core/defines/MatchLaws.h"
#include "core/defines/MatchSettings.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Toggle.h"
#include "match/gameplay/GamePlayController.h"
#include "user/manager/GameManager.h"

REFLECT(Orvel::UI::MiscPanelView)
{
    FIELD(m_BallType);
    FIELD(m_Green);
}

namespace Orvel::UI
{
void MiscPanelView::OnEnable()
{
    m_Green.Get()->GetGameObject().SetActive(IsGreenBarAvailable);
    const GameManager*   game  = GameManager::Instance();
    const MatchSettings* match = game ? game->GetMatchSettings() : nullptr;
    if (!GamePlayController::Instance() || !match)
        return;
    m_BallType.Get()->SetIsInteractable(match->getDifficultyIndex() == static_cast<int>(GameDifficulty::EASY));
    m_Green.Get()->SetIsInteractable(match->difficulty_batting == match->difficulty_bowling);
}
}
