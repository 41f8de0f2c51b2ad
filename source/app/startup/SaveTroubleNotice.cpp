/*
 * Asks GamePrefsManager in each frame for trouble with saved files and answers it with one of
 * three popups. Tell remembers whether the last look found trouble, so that its callers can wait
 * for the player.
 */
#include "app/startup/SaveTroubleNotice.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(SaveTroubleNotice)
{}

namespace
{
using Orvel::UI::PopupBuilder;

// Must not be called with None, which would reach the last branch and offer to quit.
void ShowSaveTrouble(SaveTrouble trouble)
{
    if (trouble == SaveTrouble::Restored)
        PopupBuilder::Reset()
            .SetTitle("Progress restored")
            .SetDescription("A saved file was damaged. Your progress has been restored from its backup.")
            .SetButton("OK")
            .Show();
    else if (trouble == SaveTrouble::Lost)
        PopupBuilder::Reset()
            .SetTitle("Saved file damaged")
            .SetDescription("Sorry, a saved file and its backup are both damaged. Part of your progress starts again.")
            .SetButton("OK")
            .Show();
    else
        PopupBuilder::Reset()
            .SetTitle("Can't open your progress")
            .SetDescription("A saved file can't be read right now. Quit and try again later to keep it, or play on without it.")
            .SetSafeButton("Quit", [] { Engine::Get().Quit(); })
            .SetButton("Play on", [] { GamePrefsManager::Instance().AbandonUnreadable(); })
            .SubscribeToHardwareBackBtn(false)
            .Show();
}
}

bool SaveTroubleNotice::Tell()
{
    // No new trouble is taken while a popup is up; the last result is repeated.
    if (PopupBuilder::IsPopupShown() || Engine::Get().GetIsQuitting())
        return m_IsAsking;

    const SaveTrouble trouble = GamePrefsManager::Instance().TakeTrouble();
    // The first look after the popup has closed finds None and ends the waiting, unless there is
    // more to tell.
    m_IsAsking                = trouble != SaveTrouble::None;
    if (m_IsAsking)
        ShowSaveTrouble(trouble);
    return m_IsAsking;
}
