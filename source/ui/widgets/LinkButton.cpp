/*
 * Picks one address from the release settings at the start and makes the button open it.
 */
#include "ui/widgets/LinkButton.h"

#include "core/settings/Release.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"

REFLECT_ENUM(LinkButton::Link, News, Community, Videos)

REFLECT(LinkButton)
{
    FIELD(m_Link);
}

void LinkButton::OnStart()
{
    const Release     release = Release::Load();
    // Community is what remains when the link is neither News nor Videos.
    const std::string address = m_Link == Link::News     ? release.news
                                : m_Link == Link::Videos ? release.videos
                                                         : release.community;
    // The address is captured by value, because it must outlive this method.
    GetComponent<Button>()->onClick.Add(*this, [address] { Machine::Get().OpenAddress(address); });
    GetGameObject().SetActive(!address.empty());
}
