#include "frontend/settings/SoundPanelView.h"

#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "ui/widgets/ChoiceRow.h"

REFLECT(Orvel::UI::SoundPanelView)
{
    FIELD(m_CommentaryPacks);
}

namespace Orvel::UI
{
void SoundPanelView::OnCreate()
{
    Settings::onChanged.Add(this, &SoundPanelView::Apply);
    m_CommentaryPacks.Get()->onChosen.Add(
        *this, [](int pack) { Settings::SetCommentaryLanguage(static_cast<CommentaryLanguage>(pack)); });
}

void SoundPanelView::OnEnable()
{
    m_CommentaryPacks.Get()->SetChosen(static_cast<int>(Settings::GetCommentaryLanguage()));
}

void SoundPanelView::Apply()
{
    SoundManager& sound     = SoundManager::Instance();
    const bool    isInMatch = GamePlayController::Instance() != nullptr;

    const bool hasMusic = Settings::GetIsOn(Settings::Switch::Music);
    if (std::exchange(sound.isMusicButtonOn, hasMusic) != hasMusic && !isInMatch)
        hasMusic ? sound.PlayMainMenuSound() : sound.StopMainMenuSound();

    const bool hasEffects = Settings::GetIsOn(Settings::Switch::Sound);
    if (std::exchange(sound.isSoundButtonOn, hasEffects) != hasEffects && isInMatch)
        hasEffects ? sound.PlaySoundOfCrowd() : sound.StopCrowdSoundSource();
}
}
