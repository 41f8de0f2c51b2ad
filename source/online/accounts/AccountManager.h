#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <functional>
#include <optional>
#include <string>

struct BackendAnswer;

enum class LoginProcessType {
    NewAccount  = 0,  // signs in
    LinkAccount = 1,  // adds a login to the current guest account
};

// Why a sign-in or a link was refused. The server sends the numbers.
enum class AuthError {
    None                   = 0,
    InvalidCredential      = 4,
    EmailAlreadyInUse      = 8,
    CredentialAlreadyInUse = 10,
    ProviderAlreadyLinked  = 15,
    TooManyNewAccounts     = 100,  // from one address, within an hour
};

// The player's account on the server. `Accounts` (user/profile) has what is known of it on this device.
class AccountManager : public Manager<AccountManager>
{
    REFLECTED(AccountManager);

public:
    static inline Listeners<bool>            LoginStatusChangeEvent;        // signed in, or signed out
    static inline Listeners<bool, AuthError> OnLinkAccountProcessComplete;  // also after signing in with a name and a password
    static inline Listeners<bool>            OnInitializationComplete;

    // The first contact gives a guest an id and a short code; later ones update the account. The game doesn't wait for the
    // answer.
    void Connect();

    // Signs in with a name and a password, or makes an account with them. If they belong to another account
    // (CredentialAlreadyInUse), SignInAfterAll signs in to that one.
    void LogIn(const std::string& login, const std::string& password, LoginProcessType process)
    {
        Send(login, password, process, false);
    }
    void Register(const std::string& login, const std::string& password, LoginProcessType process)
    {
        Send(login, password, process, true);
    }
    void SignInAfterAll(std::function<void(bool isSignedIn)> onDone);

    const std::string& GetCode() const { return m_Code; }  // shows that account's progress before

    void UpdateProfileInfo(const std::string& name);

    // Deletes the account and everything that the server has of it. A named account needs its password.
    using Handler = std::function<void(const std::string& problem)>;  // empty if it is deleted
    void        DeleteUser(const std::string& password, Handler onDone);
    // Signs a deleted player out. AccountLinkHandler calls it once the player's progress is gone from this device: until then, a start
    // after a crash must still find whose it is, to delete the rest.
    void        ForgetDeletedUser();
    // Sends the latest progress first. The progress on this device stays. Screens must call SignOutToLogin, because the game
    // must not continue with the old player's records.
    void        SignOut(std::function<void()> onDone);
    static void SignOutToLogin();
    // Asks first. A player whom the server doesn't know yet can try to reach it instead.
    static void AskToSignOut(Component& screen);

    // On a new line, the name with which the player signs in again: other screens show that of his team. Guests have none.
    static std::string AddLogin(std::string text);

    const std::string& GetProblem() const { return m_Problem; }  // the reason for the last refusal, for the player

private:
    void Send(const std::string& login, const std::string& password, LoginProcessType process, bool isNew);
    void Use(LoginProcessType process);
    void OnLinked(const BackendAnswer& answer);
    bool TakeAccount(const BackendAnswer& answer);
    void Fail(const BackendAnswer& answer);

    std::optional<std::string> m_ConnectingWith;  // the token with which Connect waits for an answer
    std::string                m_Code;            // allows one sign-in or link, for a few minutes
    std::string                m_Problem;
};
