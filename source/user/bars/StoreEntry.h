#pragma once

#include "core/defines/KitBagItems.h"

#include <string>

class Component;

// What the store's screen offers to those who open it.
class IStoreScreen
{
public:
    virtual ~IStoreScreen()                          = default;
    virtual void EnableStoreTab(StoreBundleType tab) = 0;
};

// `from` is any component of a screen.
void OpenStore(const Component& from, StoreBundleType tab);
void OpenScreen(const Component& from, const std::string& screen);
