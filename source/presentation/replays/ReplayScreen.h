#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Presenters.h"

#include <optional>

// Shows the replay of a four, a six or a wicket: a transition, then the ball again with a label and a skip button.
class ReplayScreen : public Component, public ReplayPresenter
{
    REFLECTED(ReplayScreen);

public:
    void ShowReplay(const ReplayData& record, Resume done) override;

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    void Skip();
    void End();

    Handle<GameObject>    m_ReplayPanel;
    std::optional<Resume> m_Done;  // set while the ball is being replayed
};
