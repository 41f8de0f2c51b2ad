#pragma once

#include "engine/Listeners.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Control.h"

#include <vector>

// A row of cards with one of them in the middle. Fingers drag and throw it, a tap, wheel, keys and gamepad move it on, and
// it always comes to rest exactly on a card. Its cards are the active children of Items; they may come and go at any time.
class Carousel : public Control, public DragListener, public ScrollListener
{
public:
    void SetItems(GameObject& items);
    int  GetCount() const { return static_cast<int>(FindItems().size()); }
    int  GetChosen() const;  // the nearest to the middle, counted from 0; -1 without any
    void GoTo(int item);     // on the shorter way
    void JumpTo(int item);
    void Step(int steps);
    void Next() { Step(1); }
    void Previous() { Step(-1); }

    // Told when it rests on another card than before.
    Listeners<int> onChosen;

    bool Steer(Vector2 direction) override;
    void OnClick(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& /*event*/) override {}  // it doesn't sink as a button does
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    // Where a throw ends that began on `from`: places and speed count in cards.
    virtual int  FindRest(int from, float place, float cardsPerSecond) const;
    virtual void ShowChosen(int /*item*/) {}  // -1: there is none
    virtual void OnRested(int item) { onChosen.Call(item); }

    std::vector<UiRect*> FindItems() const;
    bool                 GetIsMoving() const { return m_IsHeld || Tweens::Get().GetIsAlive(m_Glide); }

    Handle<GameObject> m_Items;
    bool               m_IsCircular = true;

private:
    REFLECTED(Carousel);

    void  SetPlace(float place);
    void  GlideTo(int place);  // beyond the ends of a circle it goes round
    void  Rest();
    int   ToItem(float place) const;
    float FindWay(int item, int count) const;  // in cards, from the middle

    float m_Spacing      = 0;  // from card to card; 0: its own width
    float m_Growth       = 0;  // of the card in the middle
    float m_ArcHeight    = 0;  // by which the middle lies higher than the ends
    float m_GlideSeconds = 0.35f;

    float   m_Place     = 0;  // which card is in the middle, with parts
    int     m_Goal      = 0;  // of the glide
    int     m_Reported  = 0;
    int     m_ShownOne  = -1;
    int     m_ShownOf   = 0;
    bool    m_IsHeld    = false;
    int     m_HeldFrom  = 0;
    float   m_HeldPlace = 0;  // where the finger has it, also beyond an end
    float   m_Speed     = 0;  // cards a second
    TweenId m_Glide     = TweenId::None;
};
