#include "presentation/cutscenes/Wardrobe.h"

#include "engine/Handle.h"
#include "engine/Random.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Template.h"
#include "match/cast/PlayerLook.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"

REFLECT(Wardrobe)
{}

std::string_view Wardrobe::GetModelPath(std::string_view role, bool isPlayer)
{
    if (isPlayer)
        return "Props/Extra";
    if (role == "presenter")
        return s_Presenter;
    for (const auto& [kind, model] : { std::pair("groundsman", "Props/Groundsman"), std::pair("reporter", "Props/Reporter") })
        if (role.starts_with(kind))
            return model;
    return "Props/Official";
}

void Wardrobe::OnCreate()
{
    s_Presenter = Random::Other().Int(0, 2) == 0 ? "Props/Presenter" : "Props/SecondPresenter";
    m_Kept.push_back(Resources::Get().Load<Template>(GetModelPath("", true)));
    for (const char* role : { "presenter", "official", "groundsman" })
        m_Kept.push_back(Resources::Get().Load<Template>(GetModelPath(role, false)));
    MatchEvents::Get().onMatchBegun.Add(this, &Wardrobe::KeepFaces);
}

void Wardrobe::KeepFaces(const MatchInfo& match)
{
    for (const std::vector<PlayerDetails>* eleven : { &match.userPlayerDetails, &match.opponentPlayerDetails })
        for (const PlayerDetails& player : *eleven)
            Resources::Get().LoadLater<Material>("Materials/FaceMaps/" + GetFaceName(player),
                                                 [self = Handle(this)](std::shared_ptr<Material> face) {
                                                     if (self)
                                                         self.Get()->m_Kept.push_back(std::move(face));
                                                 });
}
