#pragma once

#include "engine/Handle.h"
#include "engine/resources/Resources.h"

#include <memory>
#include <string>

class GameObject;
class RawImage;
class Template;

// Shows moving 3D models on a canvas: an image with the picture of a camera. The models and the camera are in a template, which
// is loaded on another thread because kits have large textures.
class LivePicture
{
public:
    // Call it in each frame until there are models. It returns them once, when they are new, so that the caller can change
    // them.
    GameObject* Open(const std::string& models);
    void        Close();

    GameObject* GetModels() const { return m_Models.Get(); }

    // Call it in each frame while there are models. The image becomes visible when it is complete, and the picture follows its
    // size.
    void Show(RawImage& image);

private:
    std::shared_ptr<const Resources::Loading<Template>> m_Loading;
    Handle<GameObject>                                  m_Models;
};
