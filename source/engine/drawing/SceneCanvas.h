#pragma once

#include "engine/drawing/Canvas2D.h"
#include "engine/drawing/Drawable.h"

// A flat canvas that stands in the scene: a score board, words above a player. It fills its object's x and y from 0 to
// the canvas's size times the object's scale; y is down on the canvas and up in the scene.
class SceneCanvas : public Drawable
{
    REFLECTED(SceneCanvas);

public:
    Canvas2D& GetCanvas() { return m_Canvas; }
    void      SetSize(Vector2 size) { m_Size = size; }

    // Always turned towards whoever looks.
    void SetFacesCamera(bool facesCamera) { m_FacesCamera = facesCamera; }

    Bounds GetBounds() const override;
    void   Draw(const View& view);

protected:
    void Collect(const View& view, DrawList& list) override;

private:
    Canvas2D m_Canvas;
    Vector2  m_Size{ 1, 1 };
    bool     m_FacesCamera = false;
};
