/*
 * Builds one toggle for each other player of the match and keeps the id of the toggle that was
 * switched on last. OnSend passes that id to the callback from UpdateView, while closing by other
 * means leaves the callback uncalled. Report needs no open screen, so whoever supplied the
 * callback can call it afterwards.
 */
#include "online/talk/ReportUserView.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/backend/AppService.h"
#include "online/session/MLManager.h"

REFLECT(ReportUserView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_ReportToggle);
    METHOD(OnSend);
}

void ReportUserView::UpdateView(std::function<void(const std::string& user)> onSend)
{
    m_SendHandler = std::move(onSend);
    m_ReportID.clear();
    // The exchange empties the member first, so that the new rows start from an empty list.
    for (const Handle<Toggle>& row : std::exchange(m_ReportToggles, {}))
        row.Get()->GetGameObject().Destroy();

    const MatchSeats& seats  = MLManager::Instance().GetSeats();
    GameObject&       sample = m_ReportToggle.Get()->GetGameObject();
    for (const SeatedPlayer& player : seats.GetPlayers())
    {
        if (player.user == seats.GetOwnUser())
            continue;
        GameObject& row = sample.Clone(sample.GetParent());
        row.SetActive(true);
        row.GetBelow<Text>(true)->SetPlainText(player.name);
        Toggle& toggle = *row.Get<Toggle>();
        // The id is written when a toggle goes on, so the order in which one goes off and another
        // on doesn't matter.
        toggle.onChanged.Add(*this, [this, user = player.user](bool isOn) {
            if (isOn)
                m_ReportID = user;
        });
        m_ReportToggles.emplace_back(&toggle);
    }
    // With only one other player there is no choice.
    if (m_ReportToggles.size() == 1)
        m_ReportToggles.front().Get()->SetIsOn(true);
}

void ReportUserView::Report(const std::string& user)
{
    constexpr int ReportedForPlay = 1, Done = 200;

    AppService::ReportPlayer({ MLManager::Instance().GetSeats().GetOwnUser(), user, ReportedForPlay },
                             [](int status) { Toasts::Raise(status == Done ? "REPORTED SUCCESSFULLY" : "Reporting Failed"); });
}

void ReportUserView::OnSend()
{
    // Both are taken before the view closes. The callback may then call UpdateView again without
    // replacing the function that is running or the string it was given.
    const auto        send = std::exchange(m_SendHandler, {});
    const std::string user = m_ReportID;
    Close();
    if (send)
        send(user);
}
