/*
 * Offers the Control on its own object to the Ui's focus at each enabling.
 */
#include "ui/widgets/FirstFocus.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"

REFLECT(FirstFocus)
{}

void FirstFocus::OnEnable()
{
    Ui::Get().focus.Offer(GetComponent<Control>());
}
