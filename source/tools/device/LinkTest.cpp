#include "tools/device/LinkTest.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/InputField.h"
#include "online/friends/InviteLinks.h"
#include "tools/menu/ReportPanel.h"

REFLECT(LinkTest)
{
    FIELD(m_LinkField);
    METHOD(OnSubmitLink);
}

void LinkTest::OnSubmitLink()
{
    const auto link = InviteLinks::Read(m_LinkField.Get()->GetText());
    ReportPanel::Write(!link                                          ? "That is no link of the game."
                       : link->kind == InviteLinks::Link::Kind::Match ? "It leads into the room " + link->code + "."
                                                                      : "It leads to the highlights " + link->code + ".");
}
