#pragma once

#include "presentation/screens/MatchScreen.h"
#include "presentation/screens/PlayerSelectionRow.h"

#include <vector>

class Image;
class PlayerFace;
class TeamSign;
struct PlayerDetails;

// The player chooses the next batsman or bowler. The candidates are on the left, the chosen player is on the right, or the one
// that keys or a gamepad have reached.
class AbstractPlayerSelection : public MatchScreen
{
    REFLECTED(AbstractPlayerSelection);

public:
    virtual void OnButtonClick() = 0;  // Next

    // When the time is over: continues with the player's present choice, or with the default, and tells him.
    void ChooseForPlayer();

protected:
    struct Skill
    {
        const char* name;
        float       percent;
    };

    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;

    virtual void        OnSelectionRowClick(int place)                = 0;
    virtual void        ShowPlayer(const MatchInfo& match, int place) = 0;  // on the right
    virtual void        CompleteChoice() {}
    virtual const char* GetDefaultChoice() const = 0;  // "BOWLER"

    static bool GetHasPartners();  // whether the player has one

    void ShowRows(const std::vector<PlayerSelectionRow::Content>& contents);
    void MarkRow(int place, bool isChosen, const std::string& tag = {});
    void GoOnAfter(int place);                                  // keys and gamepads reach the next available player
    void ShowPrompt(std::string_view prompt, bool isComplete);  // until the player has chosen
    void ShowChosen(int team, const PlayerDetails& player, int rating, const std::string& note,
                    const std::vector<Skill>& skills);

    static void Confirm();  // play continues with the choice

    Handle<TeamSign> m_Team;
    int              m_Chosen = -1;  // the place of the player chosen last, or of the default choice

private:
    void OnTapped(int place);

    std::vector<Handle<PlayerSelectionRow>> m_Rows;
    Handle<Text>                            m_SelectionInfoText;
    Handle<GameObject>                      m_OkButton;

    Handle<Text>               m_ChosenRating;
    Handle<PlayerFace>         m_Face;
    Handle<Text>               m_ChosenName;
    Handle<Text>               m_ChosenNote;
    std::vector<Handle<Text>>  m_SkillNames;
    std::vector<Handle<Text>>  m_SkillValues;
    std::vector<Handle<Image>> m_SkillBars;

    bool m_HasChosen = false;  // the player has changed the default choice
    int  m_Seen      = -1;     // the place of the player on the right
};
