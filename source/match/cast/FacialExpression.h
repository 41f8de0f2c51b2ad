#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/cast/Expression.h"

#include <map>
#include <memory>
#include <string>

class Drawable;
class Texture;

// Shows the expression that a player's clips ask for, by changing the texture of the head. It stands on the model's object
// "Mood", which the clips move: see Expression.h.
class FacialExpression : public Component
{
    REFLECTED(FacialExpression);

public:
    void SetFace(std::string name);  // a file of content/Cast/Faces

protected:
    void OnLateFrame() override;

private:
    std::shared_ptr<Texture> FindPicture(Expression expression);

    std::string                                    m_Face;
    Handle<Drawable>                               m_Head;
    std::map<Expression, std::shared_ptr<Texture>> m_Pictures;  // null while a picture is being read
};
