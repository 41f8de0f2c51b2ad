#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <map>
#include <string>

// A player's account on the game's server. Everybody begins as a guest; with a login he can sign in on other devices too.
struct Account
{
    std::string id;     // made by this installation, until the server has sent one
    std::string name;   // visible to other players
    std::string code;   // six characters for friends to type; empty until the server has sent them
    std::string login;  // empty for a guest
    std::string token;  // identifies the player to the server. Never show or log it, or put it into an address

    bool isDeletionSent = false;  // the player has confirmed it, but the server hasn't answered yet

    bool GetIsGuest() const { return login.empty(); }

    bool operator==(const Account&) const = default;
};

// The players of this device, and who is signed in. Works without a connection.
class Accounts : public Manager<Accounts>
{
    REFLECTED(Accounts);

public:
    const Account* GetUser() const;  // null if nobody is signed in
    bool           GetHasSignedOut() const { return m_SignIns.hasSignedOut; }
    bool           GetHasLogin() const { return GetUser() && !GetUser()->GetIsGuest(); }

    void SignInAsGuest();  // or as the last player of this device who has signed out
    void SignOut();

    // Takes over the account as the server has sent it.
    void Update(Account account);
    // The server doesn't know the account any more, or the player wants another one. The guest who has played here before comes
    // back, otherwise there is a new one.
    void Forget();

    static inline Listeners<> OnChanged;

    struct SignIns
    {
        std::map<std::string, Account> accounts;  // by the server's address, so that no token reaches another one
        std::map<std::string, Account> guests;    // the same for guests, while somebody with a login plays on their device
        bool                           hasSignedOut = false;
    };

protected:
    void OnCreate() override;

private:
    void Save() const;

    std::string m_Server;
    SignIns     m_SignIns;
    bool        m_IsSignedIn     = false;
    bool        m_IsFileReadable = true;  // otherwise it isn't overwritten: only the token leads back to a guest's account
};
