#include "economy/shop/GoodsPicture.h"

#include "core/defines/ItemAttributes.h"
#include "data/content/ImageDownloader.h"
#include "data/tables/GameDataReader.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "ui/ModelPicture.h"

REFLECT(GoodsPicture)
{
    FIELD(m_Models);
    FIELD(m_Painting);
    FIELD(m_Single);
    FIELD(m_Heap);
}

void GoodsPicture::Show(const std::string& name, const ItemAttributes& item)
{
    m_Name                      = name;
    const bool        isHeap    = name.starts_with("Heap");
    const std::string models    = "UI/Pictures/Goods/" + (isHeap ? item.subType + '_' + name.back() : name);
    const std::string painting  = "Store/" + name;
    const bool        isModel   = Resources::Get().GetExists(models + ".scene");
    const bool        isPainted = !isModel && Resources::Get().GetExists(painting + ".png");
    const std::size_t icons     = isModel || isPainted ? 0 : isHeap ? static_cast<std::size_t>(name.back() - '0') : 1;

    m_Models.Get()->GetGameObject().SetActive(false);
    if (isModel)
        m_Models.Get()->SetModels(models);
    m_Models.Get()->GetGameObject().SetActive(isModel);

    if (isPainted)
        m_Painting.Get()->SetSprite(Resources::Get().Load<Sprite>(painting));
    m_Painting.Get()->GetGameObject().SetActive(isPainted);

    const auto showIcon = [&item](Icon& icon, bool isShown) {
        icon.SetIcon(GameDataReader::Instance().GetItemSprite(item.type, item.subType));
        icon.GetGameObject().SetActive(isShown);
    };
    showIcon(*m_Single.Get(), icons == 1);
    for (std::size_t i = 0; i < m_Heap.size(); ++i)
        showIcon(*m_Heap[i].Get(), icons > 1 && i + icons >= m_Heap.size());
    if (name.find("://") != std::string::npos)
        Fetch(name);
}

// Shows the item's icon until the picture is downloaded.
void GoodsPicture::Fetch(const std::string& address)
{
    ImageDownloader::Instance().GetSprite(
        ImageDownloader::GetIdOf(address), address, WhileAlive(*this, [this, address](const std::shared_ptr<Texture>& picture) {
            if (m_Name != address)
                return;
            m_Single.Get()->GetGameObject().SetActive(false);
            m_Painting.Get()->SetSprite(std::make_shared<Sprite>(Sprite{ .name = address, .texture = picture }));
            m_Painting.Get()->GetGameObject().SetActive(true);
        }));
}
