#include "economy/rewards/ContentsLayout.h"

#include "economy/rewards/RewardList.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REFLECT(ContentsLayout)
{
    FIELD(m_Picture);
    FIELD(m_PictureSign);
    FIELD(m_Caption);
    FIELD(m_Items);
    FIELD(m_TimerText);
}

void ContentsLayout::Show(const Contents& contents)
{
    m_ProductID       = contents.productID;
    const bool exists = Resources::Get().GetExists(contents.picture + ".png");
    if (Image* picture = m_Picture.Get())
        picture->SetSprite(exists ? Resources::Get().Load<Sprite>(contents.picture) : nullptr);
    if (Icon* sign = m_PictureSign.Get())
    {
        sign->SetIcon(contents.sign);
        sign->SetEnabled(!exists);
    }
    if (Text* caption = m_Caption.Get())
        caption->SetText(contents.caption);
    if (RewardList* items = m_Items.Get())
        items->Show(contents.items);
    OnFrame();
}

void ContentsLayout::OnFrame()
{
    Text* timer = m_TimerText.Get();
    if (!timer)
        return;
    const StoreBundle* bundle = m_ProductID.empty() ? nullptr : PurchaseManager::Instance().GetStoreBundleItem(m_ProductID);
    const bool         waits  = bundle && bundle->IsCoolDownTimerPresent();
    timer->GetGameObject().SetActive(waits);
    if (waits)
        timer->SetText(bundle->GetCoolDownTimeString());
}
