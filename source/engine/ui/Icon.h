#pragma once

#include "engine/ui/Graphic.h"

#include <string>

// An icon from content/UI/Icons.json, as large as its rect allows.
class Icon final : public Graphic
{
public:
    const std::string& GetIcon() const { return m_Icon; }
    void               SetIcon(std::string_view name);

    Vector2 Measure(float width) override;

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(Icon);

    std::string m_Icon;
    float       m_Size = 44;  // if the rect has no size
};
