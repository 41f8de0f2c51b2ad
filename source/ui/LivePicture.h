#pragma once

#include "engine/Handle.h"
#include "engine/resources/Resources.h"

#include <memory>
#include <string>

class GameObject;
class RawImage;
class Template;

// Moving models on a canvas: an image shows what a camera sees. They stand in a template with that camera, which is read on
// another thread, since kits are large pictures.
class LivePicture
{
public:
    // Each frame until there are models. It returns them once: when they are new, to be dressed.
    GameObject* Open(const std::string& models);
    void        Close();

    GameObject* GetModels() const { return m_Models.Get(); }

    // Each frame in which there are models. The image appears when it is complete, and the picture follows its size.
    void Show(RawImage& image);

private:
    std::shared_ptr<const Resources::Loading<Template>> m_Loading;
    Handle<GameObject>                                  m_Models;
};
