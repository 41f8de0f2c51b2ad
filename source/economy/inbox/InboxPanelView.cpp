#include "economy/inbox/InboxPanelView.h"

#include "economy/inbox/UIInboxItem.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"

REFLECT(InboxPanelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Content);
    FIELD(m_SampleMessage);
    FIELD(m_NoMessages);
}

void InboxPanelView::OnShow()
{
    for (const Handle<GameObject>& row : std::exchange(m_Rows, {}))
        row.Get()->Destroy();
    for (const InboxItem& message : Inbox::Instance().GetMessages())
    {
        GameObject& row = m_SampleMessage.Get()->Clone(m_Content.Get());
        row.SetActive(true);
        row.Get<UIInboxItem>()->Show(message);
        m_Rows.emplace_back(&row);
    }
}

void InboxPanelView::OnUpdate()
{
    SetShown(m_NoMessages,
             std::ranges::none_of(m_Rows, [](const Handle<GameObject>& row) { return row.Get()->GetIsActive(); }));
}
