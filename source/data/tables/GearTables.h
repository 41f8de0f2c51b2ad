#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/PlayDefines.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// The icon of an item. An empty subtype is for all other items of the type.
struct ItemIcon
{
    ItemType    itemType = ItemType::None;
    std::string itemSubType;
    std::string icon;  // a name of UI/Icons.json
};

// The effect of a piece of gear, in thousandths; NoBallChancesReduction in hundredths, SwipeAngleDeviation in degrees.
struct KitBagItemAttributesValues
{
    int ShotPower              = 0;
    int BatCollision           = 0;
    int BatTiming              = 0;
    int Spin                   = 0;
    int SwipeAngleDeviation    = 0;
    int Swing                  = 0;
    int NoBallChancesReduction = 0;
    int RBWSpeedIncrement      = 0;
};

struct KitBagItemData
{
    std::string                productName;
    KitBagItems                productID = KitBagItems::None;
    StoreBundleType            itemType  = StoreBundleType::Bats;
    std::string                productTitle;
    std::string                productDesc;
    ItemAttributes             purchaseCost;
    KitBagItemAttributesValues itemData;
    std::vector<KitBagItems>   itemList;  // the contents of a kit bag
    std::string                itemTexture;
    std::string                materialName;
};

struct KitBagItemDataHolder
{
    std::vector<::KitBagItemData> KitBagItemData;
};

// A special delivery that can be bowled once in an online match.
struct MultiplayerBuffItem
{
    std::string                       productName;
    MultiplayerBuffItemID             productID = MultiplayerBuffItemID::None;
    std::string                       productDesc;
    ItemAttributes                    purchaseCost;
    MultiplayerBuffItemRarity         buffRarity               = MultiplayerBuffItemRarity::None;
    MultiplayerBuffItemActivationType buffActivationType       = MultiplayerBuffItemActivationType::None;
    BuffCatagory                      buffCatagory             = BuffCatagory::None;
    int                               buffActivationState      = 0;  // the state of the delivery in which it can be used
    float                             m_PitchPointRectMin_buff = 0;  // metres along the pitch between which it must land
    float                             m_PitchPointRectMax_buff = 0;
};

struct MultiplyerBuffItemDataHolder
{
    std::vector<MultiplayerBuffItem> multiplayerBuffItemsData;
    int                              NoOfBuffSlots = 0;
};

// A jersey for online teams. Colours are red, green and blue from 0 to 255, or texts like "1F6FB5".
struct JerseyItemData
{
    int         UID = 0;
    std::string Name;
    std::string Category;
    int         Set      = 0;
    int         isUnique = 0;
    std::string DiscountName;

    std::string JerseyColorStr;
    std::string JerseyColorStrNight;
    std::string ArmHex;
    float       Jersey_Metelic   = 0;
    Vector3     Jersey_RGB       = Vector3(0);
    Vector3     Jersey_No_RGB    = Vector3(0);
    Vector3     StripBG          = Vector3(0);
    Vector3     Playing11Strip2  = Vector3(0);
    Vector3     TextonTeamColor  = Vector3(0);
    Vector3     TextonWhiteStrap = Vector3(0);
    int         MainText         = 0;
    int         StripText        = 0;
};
