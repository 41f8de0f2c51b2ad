#include "user/manager/GameManager.h"

#include "engine/net/Network.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/InternetStatus.h"

void GameManager::SetQualityTier(ShaderTier shaderTier, MemoryTier memoryTier)
{
    m_SelectedTiers = { shaderTier, memoryTier };
}

void GameManager::OnApplyDeviceConfiguration()
{
    qualityLevel = GetRecommendedQualityLevel(m_DetectedTiers.shader);
    SetQualityTier(m_DetectedTiers.shader, m_DetectedTiers.memory);
}

void GameManager::ActivateSelectedTiers()
{
    ActiveQualityLevel = qualityLevel;
    ActiveShaderTier   = m_SelectedTiers.shader;
    ActiveMemoryTier   = m_SelectedTiers.memory;
}

void GameManager::OnInternetStatusChanged(Reachability reachability)
{
    if (reachability != Reachability::None)
        return ForceCloseNoInternetPopup();
    // Against the computer nothing needs the network.
    if (IsSinglePlayer() || std::exchange(isNoInternetPopupActive, true))
        return;
    SetTimeScale(m_TimeScale);
    Orvel::UI::PopupBuilder::ShowNoInternetPopup(InternetStatus::Offline);
}

void GameManager::ForceCloseNoInternetPopup()
{
    if (!std::exchange(isNoInternetPopupActive, false))
        return;
    Orvel::UI::PopupBuilder::HideNoInternetPopup();
    SetTimeScale(m_TimeScale);
}
