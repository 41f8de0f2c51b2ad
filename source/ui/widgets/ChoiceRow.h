#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <vector>

class Toggle;

// A choice between a few options, which are numbered. The options are the toggles below it, in their order. The part ChoiceRow
// of UI/Choices.
class ChoiceRow : public Component
{
    REFLECTED(ChoiceRow);

public:
    Listeners<int> onChosen;  // called for the player's choice, not for SetChosen

    int  GetChosen() const;  // -1: none
    void SetChosen(int option);

    void Pop(int option) const;  // its words grow and shrink again

    Toggle& GetOption(int option) const;
    int     GetCount() const;

protected:
    void OnCreate() override;

private:
    std::vector<Toggle*> FindOptions() const;

    bool m_IsSetByCode = false;
};
