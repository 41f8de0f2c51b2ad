/*
 * Brings the child nearest to the middle of the window there once a drag ends. OnDragEnd measures
 * each child with FindWay, remembers the nearest, turns its distance into a scroll position and
 * starts a tween; OnDragBegin stops that tween by its id.
 */
#include "ui/widgets/ScrollViewSnap.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/ScrollView.h"

REFLECT(ScrollViewSnap)
{}

namespace
{
constexpr float GlideSeconds = 0.15f;

// The distance of an item from the middle of the window.
Vector2 FindWay(UiRect& window, GameObject& item)
{
    const Rectangle room  = window.GetRectangle();
    const Vector2   place = window.GetTransform().ToLocal(UiRect::Of(item).GetCenterInWorld());
    return place - Vector2(room.x + room.width / 2, room.y + room.height / 2);
}
}

void ScrollViewSnap::OnDragBegin(const PointerEvent& /*event*/)
{
    // A glide still running would pull the content away from the finger.
    Tweens::Get().Stop(m_Glide);
}

void ScrollViewSnap::OnDragEnd(const PointerEvent& /*event*/)
{
    ScrollView* view    = GetComponent<ScrollView>();
    UiRect*     content = view ? view->GetContent() : nullptr;
    if (!content || content->GetGameObject().GetChildCount() == 0)
        return;

    UiRect&                        window = UiRect::Of(GetGameObject());
    const std::vector<GameObject*> items  = content->GetGameObject().GetChildren();
    GameObject&                    nearest =
        **std::ranges::min_element(items, {}, [&window](GameObject* item) { return glm::length(FindWay(window, *item)); });
    m_CurrentSelectedChild = &nearest;
    LoggerUtil::Log("child :: " + nearest.GetName());

    // Scroll positions run from 0 to 1 over the hidden part. With content 1000 wide in a window of
    // 400, a child 150 right of the middle adds 150 / 600 = 0.25. At least 1, or content as large
    // as the window would divide by zero.
    const Vector2 hidden = glm::max(content->GetSize() - window.GetSize(), Vector2(1));
    const Vector2 way    = FindWay(window, nearest) * Vector2(1, -1) / hidden;
    // A child near an end may not reach the middle, because the clamp stops the view at the edge.
    const Vector2 goal   = glm::clamp(view->GetPosition() + way, Vector2(0), Vector2(1));
    m_Glide              = Tweens::Get().Start([view] { return view->GetPosition(); }, goal, GlideSeconds,
                                  [view](Vector2 position) { view->SetPosition(position); }, { .target = view });
}
