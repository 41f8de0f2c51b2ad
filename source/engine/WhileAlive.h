#pragma once

#include "engine/Handle.h"

#include <utility>

// Wraps a callback so that it does nothing once its owner is destroyed. For popups, adverts and answers that outlive a scene.
template <class Owner, class Function>
auto WhileAlive(Owner& owner, Function function)
{
    return [alive = Handle<Owner>(&owner), function = std::move(function)](auto&&... arguments) {
        if (alive)
            function(std::forward<decltype(arguments)>(arguments)...);
    };
}
