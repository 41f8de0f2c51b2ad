#include "frontend/menu/ModeCard.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "ui/ModelPicture.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "user/home/ModeEntry.h"
#include "user/home/ModeGates.h"
#include "user/home/WhatsNew.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(ModeCard)
{
    FIELD(m_Note);
    OPTIONAL_FIELD(m_Ribbon);
    FIELD(m_RibbonText);
    OPTIONAL_FIELD(m_Lock);
    OPTIONAL_FIELD(m_LockText);
}

namespace
{
void ShowOrUsual(Text& label, const std::string& words, std::optional<std::string>& usual)
{
    if (!usual)
        usual = label.GetText();
    label.SetText(words.empty() ? *usual : words);
}

std::string ChooseRibbon(const ModeEntry::Plan& mode)
{
    if (const std::string own = mode.getRibbon ? mode.getRibbon() : ""; !own.empty())
        return own;
    return !GuidedTour::isFTUEPlaying() && WhatsNew::GetHasRibbon(mode.card) ? "New" : "";
}
}

const std::string& ModeCard::GetCard() const
{
    return GetGameObject().GetName();
}

Button& ModeCard::GetButton() const
{
    return *GetComponent<Button>();
}

void ModeCard::Refresh(const UserProfile& profile)
{
    const ModeEntry::Plan* mode = ModeEntry::Find(GetCard());
    GetGameObject().SetActive(mode != nullptr);
    if (!mode)
        return;

    const std::optional<ModeLock> lock = FindModeLock(GetCard(), profile);
    SetShown(m_Lock, lock.has_value());
    SetWords(m_LockText, lock ? lock->condition : "");
    SetIsGrey(lock.has_value());

    const std::string ribbon = lock ? "" : ChooseRibbon(*mode);
    ShowOrUsual(*m_Note.Get(), !lock && mode->getNote ? mode->getNote() : "", m_UsualNote);
    ShowOrUsual(*m_RibbonText.Get(), ribbon, m_UsualRibbon);
    SetShown(m_Ribbon, !ribbon.empty());
}

void ModeCard::SetIsGrey(bool isGrey)
{
    for (Graphic* graphic : GetGameObject().GetAllBelow<Graphic>(true))
        graphic->SetIsGrey(isGrey);
    if (ModelPicture* picture = GetGameObject().GetBelow<ModelPicture>(true))
        picture->SetIsGrey(isGrey);
}
