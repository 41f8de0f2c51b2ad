#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>

class Ball;
class FielderControllerBase;
class FieldingBowler;
class FieldingManager;
class InputField;
class PresetFieldingArrangement;
class Text;

// Hits balls into a field, by name or by speed, height and direction, and shows the fielders from nearby. The panel calls the
// public methods.
class FieldingTrial : public Component
{
    REFLECTED(FieldingTrial);

public:
    void OnHit();
    void OnRun();                                         // the batsmen start to run
    void OnStopsChanged(bool stops) { m_Stops = stops; }  // stops time at important moments
    void OnGoOn();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void                         Hit();
    void                         Bowl(const std::string& words);
    void                         SetField(const std::string& words);
    void                         PlacePreset(const std::string& words);
    const FielderControllerBase* GetTaker() const;
    std::string                  GetMoment() const;
    void                         FilmFielder();

    Handle<Ball>                      m_Ball;
    Handle<FieldingManager>           m_Fielders;
    Handle<PresetFieldingArrangement> m_Field;
    Handle<FieldingBowler>            m_Bowler;
    Handle<GameObject>                m_Close;
    Handle<InputField>                m_HitInput;
    Handle<InputField>                m_FieldInput;
    Handle<Text>                      m_ResultText;
    Handle<Text>                      m_FieldText;

    Vector3     m_BowlerPlace = Zero;
    std::string m_Moment;
    bool        m_Stops = false;
};
