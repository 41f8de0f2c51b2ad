#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class GameObject;
class Text;
enum class SeriesSequence;
enum class StadiumTags;

// Plans a tour: how many matches of each format, where, and which series comes first.
class CampaignModeSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(CampaignModeSelection);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void Rebuild();
    void OnClickAddMatch(int format);
    void OnClickRemoveMatch(SeriesSequence format, int match, Button& button);
    void OnNext();

    Handle<Text>                    m_Note;
    std::vector<Handle<GameObject>> m_Series;  // by SeriesSequence
    std::vector<Handle<Button>>     m_AddButtons;
    Handle<Button>                  m_NextButton;
    std::vector<StadiumTags>        m_Grounds;  // as in the lists of venues
};
