#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <functional>
#include <optional>
#include <string>

struct BackendAnswer;

enum class LoginProcessType {
    NewAccount  = 0,  // signs in
    LinkAccount = 1,  // gives the guest who plays a login
};

// Why a sign-in or a link was refused. The server sends the numbers.
enum class AuthError {
    None                   = 0,
    InvalidCredential      = 4,
    EmailAlreadyInUse      = 8,
    CredentialAlreadyInUse = 10,
    ProviderAlreadyLinked  = 15,
};

// The player's account on the server. `Accounts` (user/profile) holds what is known of it without one.
class AccountManager : public Manager<AccountManager>
{
    REFLECTED(AccountManager);

public:
    static inline Listeners<bool>            LoginStatusChangeEvent;        // signed in, or signed out
    static inline Listeners<bool, AuthError> OnLinkAccountProcessComplete;  // also of a sign-in with a name and a password
    static inline Listeners<bool>            OnInitializationComplete;

    // The first contact gives a guest his id and short code; later ones bring what has changed. Nobody waits for it.
    void Connect();

    // A name and a password, of an account that exists or is made now. If they belong to another account
    // (CredentialAlreadyInUse), SignInAfterAll goes there.
    void LogIn(const std::string& login, const std::string& password, LoginProcessType process)
    {
        Send(login, password, process, false);
    }
    void Register(const std::string& login, const std::string& password, LoginProcessType process)
    {
        Send(login, password, process, true);
    }
    void SignInAfterAll(std::function<void(bool isSignedIn)> onDone);

    void UpdateProfileInfo(const std::string& name);

    // With everything that the server has of it. A named account needs its password.
    using Handler = std::function<void(const std::string& problem)>;  // empty if it is done
    void        DeleteUser(const std::string& password, Handler onDone);
    // Sends the last progress first. The progress on this device stays. For screens there is SignOutToLogin: the game must not
    // go on with the old player's records.
    void        SignOut(std::function<void()> onDone);
    static void SignOutToLogin();

    const std::string& GetProblem() const { return m_Problem; }  // why the last request was refused, in words for the player

private:
    void Send(const std::string& login, const std::string& password, LoginProcessType process, bool isNew);
    void Use(LoginProcessType process);
    void OnLinked(const BackendAnswer& answer);
    bool TakeAccount(const BackendAnswer& answer);
    void Fail(const BackendAnswer& answer);

    std::optional<std::string> m_ConnectingWith;  // the token, while Connect waits for its answer
    std::string                m_Code;            // for one sign-in or link, within minutes
    std::string                m_Problem;
};
