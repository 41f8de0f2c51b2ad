#pragma once

#include "engine/scenes/Component.h"

// Puts another progress in the place of the one that is played: the account's, or none at all. The game's own records of it are let
// go first, so this has a scene of its own; from there the game starts anew.
class AccountLinkHandler : public Component
{
    REFLECTED(AccountLinkHandler);

public:
    enum class Choice {
        CloudProgress,   // after a link that was refused with CredentialAlreadyInUse:
        DeviceProgress,  // signs in to that account, and keeps one of the two
        Nothing,         // the account is deleted, and all that was played here with it
    };

    static void Begin(Choice choice);

    // Everything that remembers the player's progress. Each comes back, and reads it anew, when it is next asked for.
    static void ForceDestroyInstances();

protected:
    void OnStart() override;

private:
    void Move();
    void DeleteLocalData();
    void Leave(bool isDone);

    static inline Choice s_Choice = Choice::CloudProgress;
};
