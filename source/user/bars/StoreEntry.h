#pragma once

#include "core/defines/KitBagItems.h"

#include <string>

class Component;

// The interface of the store's screen for classes that open it.
class IStoreScreen
{
public:
    virtual ~IStoreScreen()                          = default;
    virtual void EnableStoreTab(StoreBundleType tab) = 0;
};

// `from` is any component of a screen.
void OpenStore(const Component& from, StoreBundleType tab);
void OpenScreen(const Component& from, const std::string& screen);
