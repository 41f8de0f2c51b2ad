/*
 * Keeps the accounts of this device by server address, and whether somebody is signed in. GetUser
 * answers only for the current server, whose address is read once at the start. Signing in, a
 * reply from the server and starting over all go through Update, which stores the account, saves
 * and calls the listeners, unless nothing has changed.
 */
#include "user/profile/Accounts.h"

#include "core/logging/FileUtils.h"
#include "core/settings/ServerAddress.h"
#include "data/saves/DocumentFile.h"
#include "engine/Log.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

REFLECT(Account)
{
    FIELD(id);
    FIELD(name);
    FIELD(code);
    FIELD(login);
    FIELD(token);
    FIELD(isDeletionSent);
}

REFLECT(Accounts::SignIns)
{
    FIELD(accounts);
    FIELD(guests);
    FIELD(hasSignedOut);
}

REFLECT(Accounts)
{}

namespace
{
std::filesystem::path GetSignInsFile()
{
    return FileUtils::GetPersistentPath() / "Accounts.json";
}

std::string MakeGuestName(const std::string& id)
{
    constexpr std::size_t ShownLetters = 6;
    return "Guest_" + id.substr(0, ShownLetters);
}
}

void Accounts::OnCreate()
{
    m_Server         = ServerAddress::Load().address;
    const auto parse = [this](BytesView bytes) {
        m_SignIns = {};
        return ReadJson(AsText(bytes), m_SignIns).empty() ? std::nullopt : std::optional<std::string>("it lists no accounts");
    };
    m_IsFileReadable = DocumentFile::Load(GetSignInsFile(), parse, Readers::Owner) != DocumentFile::Outcome::Unreadable;
    // On a first start the list is empty, so nobody is signed in until SignInAsGuest, Update or
    // Forget is called.
    m_IsSignedIn     = !m_SignIns.accounts.empty() && !m_SignIns.hasSignedOut;
    if (m_IsSignedIn && !m_SignIns.accounts.contains(m_Server))
        Forget();
}

const Account* Accounts::GetUser() const
{
    const auto found = m_SignIns.accounts.find(m_Server);
    return m_IsSignedIn && found != m_SignIns.accounts.end() ? &found->second : nullptr;
}

void Accounts::SignInAsGuest()
{
    const auto known = m_SignIns.accounts.find(m_Server);
    // SignOut leaves the entry in place, so the same id and token are used again.
    known == m_SignIns.accounts.end() ? Forget() : Update(known->second);
}

void Accounts::SignOut()
{
    if (!m_IsSignedIn)
        return;
    m_IsSignedIn           = false;
    m_SignIns.hasSignedOut = true;
    Save();
    OnChanged.Call();
}

void Accounts::Update(Account account)
{
    // Done before the comparison below, or an account sent without a name would differ from the
    // stored one every time. The id "a1b2c3d4" gives "Guest_a1b2c3".
    if (account.name.empty())
        account.name = account.GetIsGuest() ? MakeGuestName(account.id) : account.login;
    // The server sends the same account at every start, which needn't be saved again.
    if (const Account* user = GetUser(); user && *user == account)
        return;
    // For a new server this creates an empty entry, which also passes as a guest; the test of its
    // id keeps it out of `guests`. A guest who gains a login under the same id isn't put aside
    // either.
    Account& last = m_SignIns.accounts[m_Server];
    // Only his token leads back to a guest's friends, league and presents.
    if (last.GetIsGuest() && !last.id.empty() && !account.GetIsGuest() && account.id != last.id)
        m_SignIns.guests[m_Server] = std::move(last);
    last                   = std::move(account);
    m_SignIns.hasSignedOut = false;
    m_IsSignedIn           = true;
    Save();
    OnChanged.Call();
}

void Accounts::Forget()
{
    // Extracting also removes him from `guests`, as Update makes him the current account again.
    const auto guest = m_SignIns.guests.extract(m_Server);
    Update(guest ? std::move(guest.mapped()) : Account{ .id = Machine::Get().GetInfo().id });
}

void Accounts::Save() const
{
    const std::string text = WriteJson(m_SignIns, JsonLayout::Indented);
    if (!m_IsFileReadable || !DocumentFile::Write(GetSignInsFile(), AsBytes(text), Readers::Owner))
        Log::Warning("The account is not kept: the next start signs in anew.");
}
