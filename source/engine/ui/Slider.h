#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/ui/Control.h"

// Selects a value in a range. The whole height of its rect reacts to fingers.
class Slider : public Control, public DragListener
{
public:
    float GetValue() const { return m_Value; }
    void  SetValue(float value);  // limited to the range

    Listeners<float> onChanged;

    bool Steer(Vector2 direction) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override { Follow(event.position); }
    void OnDrag(const PointerEvent& event) override { Follow(event.position); }
    void OnDragEnd(const PointerEvent& event) override { Follow(event.position); }

protected:
    void OnEnable() override;

private:
    REFLECTED(Slider);

    void Follow(Vector2 pixel);
    void ShowValue();

    float          m_Value   = 0;
    float          m_Lowest  = 0;
    float          m_Highest = 1;
    bool           m_IsWhole = false;
    Handle<UiRect> m_Fill;
    Handle<UiRect> m_Thumb;
};
