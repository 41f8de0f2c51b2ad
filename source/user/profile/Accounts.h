#pragma once

#include "core/singletons/Manager.h"

#include <optional>
#include <string>

struct GuestAccount
{
    std::string id;
    std::string name;
    bool        isSignedIn = false;  // once signed out, the player is asked before he is signed in again
};

// Who plays on this device. A guest's account and progress stay here; nothing of it needs a connection.
class Accounts : public Manager<Accounts>
{
    REFLECTED(Accounts);

public:
    const GuestAccount* GetUser() const;  // none while nobody is signed in
    bool                GetHasSignedOut() const { return m_Guest && !m_Guest->isSignedIn; }

    void SignInAsGuest();  // the guest of this device, who is made at the first time
    void SignOut();

protected:
    void OnCreate() override;

private:
    void Save() const;

    std::optional<GuestAccount> m_Guest;
};
