/*
 * Connects five buttons at start to addresses from the release settings: four open a page, and the
 * fifth begins a mail to the support with details of the device. Each click handler keeps its own
 * copy of its address, as the Release object ends with OnStart.
 */
#include "frontend/profile/FollowUsPanelView.h"

#include "core/settings/Release.h"
#include "engine/device/Machine.h"
#include "engine/device/Mail.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

REFLECT(FollowUsPanelView)
{
    FIELD(m_VideosBtn);
    FIELD(m_PhotosBtn);
    FIELD(m_CommunityBtn);
    FIELD(m_RateusBtn);
    FIELD(m_ReachUsButton);
}

namespace
{
void EmailUs(const std::string& mailbox)
{
    const MachineInfo& device = Machine::Get().GetInfo();
    const Account*     user   = Accounts::Instance().GetUser();
    // The UID is the account's id, or the device's id when there is no user, so that a guest's
    // message can be matched too.
    WriteMail(mailbox, "FEEDBACK/SUGGESTION - ZUDE",
              fmt::format("Please Enter your message here\n\n\n\n________\n\nPlease Do Not Modify This\n\n"
                          "UID: {}\n\nModel: {}\n\nOS: {}\n\n________",
                          user ? user->id : device.id, device.model, device.system));
}
}

void FollowUsPanelView::OnStart()
{
    const Release release = Release::Load();
    Link(m_VideosBtn, release.videos);
    Link(m_PhotosBtn, release.photos);
    Link(m_CommunityBtn, release.community);
    Link(m_RateusBtn, release.storePage);
    m_ReachUsButton.Get()->onClick.Add(*this, [mailbox = release.supportMailbox] { EmailUs(mailbox); });
    m_ReachUsButton.Get()->GetGameObject().SetActive(!release.supportMailbox.empty());
}

void FollowUsPanelView::Link(const Handle<Button>& button, const std::string& address)
{
    // The handler is added for an empty address as well; hiding the button is what keeps it from
    // being pressed.
    button.Get()->onClick.Add(*this, [address] { Machine::Get().OpenAddress(address); });
    button.Get()->GetGameObject().SetActive(!address.empty());
}
