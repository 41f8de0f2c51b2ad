/*
 * Describes the gear, buff and jersey tables to the reflection system, with one REFLECT block for
 * each struct of the header. A block lists members either by their own name or under a separate
 * text key. The holder structs wrap vectors of item structs, so their blocks build on those of the
 * items.
 */
#include "data/tables/GearTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(ItemIcon)
{
    FIELD(itemType);
    FIELD(itemSubType);
    FIELD(icon);
}

REFLECT(KitBagItemAttributesValues)
{
    // These keys differ from the member names, so a member can be renamed without touching the
    // data, but a key can't.
    Field("P", &Self::ShotPower);
    Field("C", &Self::BatCollision);
    Field("T", &Self::BatTiming);
    Field("SP", &Self::Spin);
    Field("Angle", &Self::SwipeAngleDeviation);
    Field("SW", &Self::Swing);
    Field("NB", &Self::NoBallChancesReduction);
    Field("RBW", &Self::RBWSpeedIncrement);
}

REFLECT(KitBagItemData)
{
    FIELD(productName);
    FIELD(productID);
    FIELD(itemType);
    FIELD(productTitle);
    FIELD(productDesc);
    FIELD(purchaseCost);
    FIELD(itemData);
    FIELD(itemList);
    FIELD(itemTexture);
    FIELD(materialName);
}

REFLECT(KitBagItemDataHolder)
{
    // Inside the holder this name means the vector member, not the struct.
    FIELD(KitBagItemData);
}

REFLECT(MultiplayerBuffItem)
{
    FIELD(productName);
    FIELD(productID);
    FIELD(productDesc);
    FIELD(purchaseCost);
    FIELD(buffRarity);
    FIELD(buffActivationType);
    FIELD(buffCatagory);
    FIELD(buffActivationState);
    FIELD(m_PitchPointRectMin_buff);
    FIELD(m_PitchPointRectMax_buff);
}

REFLECT(MultiplyerBuffItemDataHolder)
{
    FIELD(multiplayerBuffItemsData);
    FIELD(NoOfBuffSlots);
}

REFLECT(JerseyItemData)
{
    FIELD(UID);
    FIELD(Name);
    FIELD(Category);
    FIELD(Set);
    FIELD(isUnique);
    FIELD(DiscountName);
    Field("Jersey_RGB_Hex", &Self::JerseyColorStr);
    Field("Jersey_RGB_Hex_Night", &Self::JerseyColorStrNight);
    Field("Armsleeve_Hex", &Self::ArmHex);
    FIELD(Jersey_Metelic);
    FIELD(Jersey_RGB);
    FIELD(Jersey_No_RGB);
    FIELD(StripBG);
    FIELD(Playing11Strip2);
    FIELD(TextonTeamColor);
    FIELD(TextonWhiteStrap);
    FIELD(MainText);
    FIELD(StripText);
}
