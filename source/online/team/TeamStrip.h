#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Crest;
class Image;
class RankBadgePanel;
class Text;

void GrowExperienceBar(Image& bar);  // to the team's progress in its level

// The ranked team's name, level and experience: the part TeamStrip of UI/Ranked/Hub. It updates itself, and leads to the profile
// and the levels.
class TeamStrip : public Component
{
    REFLECTED(TeamStrip);

protected:
    void OnCreate() override;
    void OnEnable() override { Fill(); }

private:
    void Fill();
    void Open(const std::string& screen);

    Handle<Text>           m_TeamName;
    Handle<Crest>          m_Logo;
    Handle<RankBadgePanel> m_Rank;
    Handle<Text>           m_Level;
    Handle<Image>          m_LevelFill;
    Handle<Text>           m_Experience;
};
