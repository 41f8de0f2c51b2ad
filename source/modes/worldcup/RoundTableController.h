#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class GameObject;
class Text;
class WorldCupLotSelectionView;

// The first scene of a world cup: the selectors, the captain and the coach talk, and then leave the choice of the squad to the
// player or propose their own. It stands on the object with the scene's director, whose timeline calls the first three methods.
class RoundTableController : public Component
{
    REFLECTED(RoundTableController);

public:
    void SetDialog(const std::string& line);   // "Line3"
    void SetOptions(const std::string& line);  // shows the question of this line
    void OnAnimationEnded();

protected:
    void OnStart() override;

private:
    enum class Phase { Talking, Asked, Answered, Choosing };

    void OnOptionSelected(int index, const std::string& id);  // "Yes" or "No"
    void OnSkip();
    void OnSquadSelected();
    void JumpTo(const std::string& mark);

    Handle<GameObject>               m_DialogPanel;
    Handle<Text>                     m_DialogText;
    Handle<GameObject>               m_OptionsPanel;
    Handle<Text>                     m_Question;
    Handle<GameObject>               m_SkipButton;
    Handle<WorldCupLotSelectionView> m_SquadSelectionView;

    std::vector<std::string> m_Dialogs;
    Phase                    m_Phase = Phase::Talking;
};
