#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <map>
#include <string>

// A player as the game's server knows him. Everybody begins as a guest; a login lets him sign in on other devices too.
struct Account
{
    std::string id;     // this installation's own until the server has given one
    std::string name;   // as others see it
    std::string code;   // six characters that a friend can type; none before the server has given them
    std::string login;  // none for a guest
    std::string token;  // tells the server who calls. Never shown, logged or put into an address

    bool GetIsGuest() const { return login.empty(); }

    bool operator==(const Account&) const = default;
};

// Who plays on this device. Nothing of it needs a connection.
class Accounts : public Manager<Accounts>
{
    REFLECTED(Accounts);

public:
    const Account* GetUser() const;  // none while nobody is signed in
    bool           GetHasSignedOut() const { return m_SignIns.hasSignedOut; }

    void SignInAsGuest();  // or as the last player of this device, who signed out
    void SignOut();

    // What the server says of the player.
    void Update(Account account);
    // The server no longer knows him, or he wants another account: he is a guest of this installation again.
    void Forget();

    static inline Listeners<> OnChanged;

    struct SignIns
    {
        std::map<std::string, Account> accounts;  // by the server's address, so that no token reaches another one
        bool                           hasSignedOut = false;
    };

protected:
    void OnCreate() override;

private:
    void Save() const;

    std::string m_Server;
    SignIns     m_SignIns;
    bool        m_IsSignedIn     = false;
    bool        m_IsFileReadable = true;  // otherwise it is not written over: a guest's token is the only way to his account
};
