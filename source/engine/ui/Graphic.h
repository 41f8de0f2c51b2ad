#pragma once

#include "engine/Math.h"
#include "engine/ui/UiRect.h"

class Canvas2D;

// Something that is seen on a canvas. Several on one object are drawn in their order.
class Graphic : public Component
{
public:
    const Color& GetColor() const { return m_Color; }
    void         SetColor(const Color& color);

    // Without its colours: what can't be had yet.
    bool GetIsGrey() const { return m_IsGrey; }
    void SetIsGrey(bool isGrey);

    // Stops the pointer, also when it can't be seen.
    void SetTakesHits(bool takesHits) { m_TakesHits = takesHits; }
    bool GetTakesHits() const { return m_TakesHits; }

    UiRect& GetRect() const { return UiRect::Of(GetGameObject()); }

    // The size it would like to have, given a width to live in; 0 if it takes any.
    virtual Vector2 Measure(float /*width*/) { return { 0, 0 }; }

    // Whatever it shows is different now: it will be drawn anew.
    void MarkChanged() { m_IsChanged = true; }

    // A shape of its own within the rect, for the pointer. The place counts from the top left corner, y down.
    virtual bool GetIsHit(Vector2 /*place*/, Vector2 /*size*/) const { return true; }

protected:
    // In the rect's units from its top left corner, y down.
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
