#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Draws cards like packs and new teams, and shows how a team is saved.
class CardDraws : public Component
{
    REFLECTED(CardDraws);

protected:
    void OnStart() override;

private:
    void GenerateRandomPlayer();  // one hero, five silver and eight bronze cards
    void CreateFirstSquad();
    void SerializeData();

    std::string m_Name           = "Samplers";
    int         m_SelectedLogo   = 2;
    int         m_SelectedJersey = 3;
};
