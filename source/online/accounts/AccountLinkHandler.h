#pragma once

#include "engine/scenes/Component.h"

// Replaces the current player or the current progress with another one. The managers with the old records must be destroyed
// first, before anything else is saved or sent. So this runs in a scene of its own, after which the game starts again.
class AccountLinkHandler : public Component
{
    REFLECTED(AccountLinkHandler);

public:
    enum class Choice {
        CloudProgress,   // for a login that belongs to another account (CredentialAlreadyInUse):
        DeviceProgress,  // both sign in to that account, and keep one of the two
        Nothing,         // the account is deleted, with all progress on this device
        SignOut,         // the progress stays on this device for the next player who signs in
        Reload,          // another device has saved since: as if the game had been closed meanwhile
    };

    static void Begin(Choice choice);

    // Whatever the player did from now on would compete with what he has played on another device, and only one of the two can
    // be kept. So if that one has saved since, the game starts again with its progress. Returns false if it hasn't.
    static bool FollowOtherDevice();
    static bool GetIsFollowing() { return s_Choice == Choice::Reload; }  // the game starts again for that

    // Destroys all managers that remember the player's progress. Each is created again, and reads its records anew, when it is
    // next used.
    static void ForceDestroyInstances();

protected:
    void OnStart() override;

private:
    void Move();
    void DeleteLocalData();
    void Leave(bool isDone);

    static inline Choice s_Choice = Choice::CloudProgress;
};
