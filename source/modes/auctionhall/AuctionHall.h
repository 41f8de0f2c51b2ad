#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/auction/AuctionRoom.h"

#include <string>
#include <vector>

class AuctionFloor;
class Director;
class GameObject;
class PlayerPortrait;
class Text;

// The hall in which the auction takes place. Its people act as AuctionRoom says, and the camera shows whoever is acting.
class AuctionHall : public Component
{
    REFLECTED(AuctionHall);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void NameTables(const std::vector<int>& teams);
    void Film(Director* director, const std::string& mark);
    void ShowOnScreen(const AuctionFloor& floor);

    Handle<Director>                m_Stage;
    std::vector<Handle<GameObject>> m_Tables;
    std::vector<Handle<GameObject>> m_Banners;
    Handle<GameObject>              m_ScreenTitle;  // shown between the players
    Handle<GameObject>              m_ScreenPlayer;
    Handle<PlayerPortrait>          m_ScreenFace;
    Handle<Text>                    m_ScreenName;
    Handle<Text>                    m_ScreenPrice;

    bool        m_AreTablesNamed = false;
    int         m_ShownPlayer = -1, m_ShownPrice = -1;
    int         m_Filmed = -2;  // the team that is shown; -1: the auctioneer
    std::string m_Mark;
    float       m_ActSeconds = 0;
};
