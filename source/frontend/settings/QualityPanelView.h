#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;

namespace Orvel::UI
{
// The setting for graphics quality, with five levels. A higher one than recommended for the device must be confirmed.
class QualityPanelView : public Component
{
    REFLECTED(QualityPanelView);

protected:
    void OnCreate() override;
    void OnEnable() override { ShowLevel(); }

private:
    void OnClickButton(int option);
    void SetQuality(QualityLevel level);
    void ResetQualityToDefault() { SetQuality(QualityLevel::None); }
    void ShowLevel();

    Handle<ChoiceRow> m_Levels;  // in the order of QualityLevel
};
}
