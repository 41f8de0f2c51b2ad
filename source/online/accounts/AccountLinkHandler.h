#pragma once

#include "engine/scenes/Component.h"

// Every way in which another player or another progress takes the place of the one that is played. The game's own records of it
// are let go first, before anything else is saved or sent, so this has a scene of its own; from there the game starts anew.
class AccountLinkHandler : public Component
{
    REFLECTED(AccountLinkHandler);

public:
    enum class Choice {
        CloudProgress,   // after a link that was refused with CredentialAlreadyInUse:
        DeviceProgress,  // signs in to that account, and keeps one of the two
        Nothing,         // the account is deleted, and all that was played here with it
        SignOut,         // the progress stays here, for whoever signs in next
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
