#pragma once

#include "engine/Math.h"
#include "engine/ui/UiRect.h"

class Canvas2D;

// Base class of everything visible on a canvas. Several on one object are drawn in their order.
class Graphic : public Component
{
public:
    const Color& GetColor() const { return m_Color; }
    void         SetColor(const Color& color);

    // Shown in grey, for things that the player can't have yet.
    bool GetIsGrey() const { return m_IsGrey; }
    void SetIsGrey(bool isGrey);

    // If true, it stops the pointer, even if it is invisible.
    void SetTakesHits(bool takesHits) { m_TakesHits = takesHits; }
    bool GetTakesHits() const { return m_TakesHits; }

    UiRect& GetRect() const { return UiRect::Of(GetGameObject()); }

    // The preferred size for this width; 0 if it has none.
    virtual Vector2 Measure(float /*width*/) { return { 0, 0 }; }

    // Call it when the look changes, so that it is drawn again.
    void MarkChanged() { m_IsChanged = true; }

    // For shapes that differ from the rect: whether the pointer hits it. The place counts from the top left corner, with y
    // down.
    virtual bool GetIsHit(Vector2 /*place*/, Vector2 /*size*/) const { return true; }

protected:
    // In the rect's units from its top left corner, with y down.
    virtual void Draw(Canvas2D& canvas, Vector2 size) = 0;

    void OnEnable() override;
    void OnDisable() override;

    Color m_Color;
    bool  m_TakesHits = true;

private:
    REFLECTED(Graphic);
    friend class Canvas;

    bool m_IsGrey    = false;
    bool m_IsChanged = true;
};
