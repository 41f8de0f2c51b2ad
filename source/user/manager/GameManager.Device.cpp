/*
 * Holds the manager's answers to two facts about the device: what it can draw, and whether it has
 * a network. Tiers are selected first and count only once they are activated. A lost network opens
 * a popup and holds the game's time until the popup is closed.
 */
#include "user/manager/GameManager.h"

#include "core/defines/Constants.h"
#include "engine/files/Preferences.h"
#include "engine/net/Network.h"
#include "engine/time/GameSpeed.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/InternetStatus.h"

void GameManager::SetQualityTier(ShaderTier shaderTier, MemoryTier memoryTier)
{
    m_SelectedTiers = { shaderTier, memoryTier };
    Preferences::Get().SetInt(Defines::kGameQualityShaderTierPrefsKey, static_cast<int>(shaderTier));
    Preferences::Get().SetInt(Defines::kGameQualityMemoryTierPrefsKey, static_cast<int>(memoryTier));
}

void GameManager::OnApplyDeviceConfiguration()
{
    Preferences::Get().SetInt(Defines::kGameQualityAutoPrefsKey,
                              static_cast<int>(GetRecommendedQualityLevel(m_DetectedTiers.shader)));
    SetQualityTier(m_DetectedTiers.shader, m_DetectedTiers.memory);
}

void GameManager::ActivateSelectedTiers()
{
    ActiveShaderTier = m_SelectedTiers.shader;
    ActiveMemoryTier = m_SelectedTiers.memory;
}

// The flag is exchanged last in the condition, so it is set only if the popup really opens. A
// second report of a lost network finds it set and changes nothing.
void GameManager::OnInternetStatusChanged(Reachability reachability)
{
    if (reachability != Reachability::None)
        return ForceCloseNoInternetPopup();
    // Against the computer nothing needs the network.
    if (IsSinglePlayer() || m_IsOnlineMatchOver || std::exchange(isNoInternetPopupActive, true))
        return;
    GameSpeed::Get().SetIsHeld(true);
    Orvel::UI::PopupBuilder::ShowNoInternetPopup(InternetStatus::Offline);
}

void GameManager::EndOnlineMatch()
{
    // Set before the popup closes, so that a later loss of the network can't open it again.
    m_IsOnlineMatchOver = true;
    ForceCloseNoInternetPopup();
}

void GameManager::ForceCloseNoInternetPopup()
{
    // Time is released only if the popup had held it.
    if (!std::exchange(isNoInternetPopupActive, false))
        return;
    Orvel::UI::PopupBuilder::HideNoInternetPopup();
    GameSpeed::Get().SetIsHeld(false);
}
