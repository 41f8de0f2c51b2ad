/*
 * Runs the physics inside a real Engine and checks contacts, bounces, queries and walking against
 * numbers worked out by hand. The fixture gives each test a small ball without gravity, whose
 * Witness writes down its contacts and its place in each step. Tests put boxes around it, set its
 * motion and call Step, and then read the diary or the transform. A Witness can also run a
 * function in the middle of a contact, which shows what game code may change while a step is under
 * way.
 */
#include "engine/physics/Physics.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Mesh.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

#include <gtest/gtest.h>

namespace
{
// A frame of this length is meant to hold one step, and the distances worked out in the tests rest
// on it: at 50 m/s the ball flies 0.4 m.
constexpr float StepSeconds = 0.008f;
constexpr float BallRadius  = 0.05f;

// Records its object's contacts, and does what a test asks for at that moment.
class Witness : public Component
{
    REFLECTED(Witness);

public:
    // A bare name is a trigger that was entered, "hits " a solid contact and "leaves " the end of
    // an overlap.
    std::vector<std::string>            diary;
    std::function<void(const Contact&)> onContact;
    std::vector<Vector3>                places;  // in every step

protected:
    void OnStep() override { places.push_back(GetTransform().GetPosition()); }

private:
    void OnTriggerEnter(const Contact* contact) { Write("", *contact); }
    void OnCollisionEnter(const Contact* contact) { Write("hits ", *contact); }
    // Doesn't go through Write, so onContact isn't called when an overlap ends.
    void OnTriggerExit(const Contact* contact) { diary.push_back("leaves " + contact->other.GetGameObject().GetName()); }

    void Write(std::string_view how, const Contact& contact)
    {
        // The entry is made before the callback, so it's there even if the callback switches the
        // object off.
        diary.push_back(std::string(how) + contact.other.GetGameObject().GetName());
        if (onContact)
            onContact(contact);
    }
};

class PhysicsTest : public ::testing::Test
{
protected:
    using Diary = std::vector<std::string>;

    void Step(int steps = 1)
    {
        for (int i = 0; i < steps; ++i)
            m_Engine.RunFrame(static_cast<double>(StepSeconds));
    }

    // The box gets no Body. Tests move it through its transform and reach its object through the
    // returned collider.
    static BoxCollider& MakeBox(const char* name, Vector3 position, Vector3 size, bool isTrigger)
    {
        GameObject& object = GameObject::Create(name);
        object.GetTransform().SetPosition(position);
        BoxCollider& box = object.Add<BoxCollider>();
        box.SetSize(size);
        box.SetTrigger(isTrigger);
        return box;
    }

    // Members are made in this order. The engine has to come first, as the others refer to objects
    // that are created while it runs.
    Engine          m_Engine{ {} };
    GameObject&     m_Object   = GameObject::Create("ball");
    Body&           m_Ball     = m_Object.Add<Body>();
    SphereCollider& m_Collider = m_Object.Add<SphereCollider>();
    Witness&        m_Witness  = m_Object.Add<Witness>();

    PhysicsTest()
    {
        m_Collider.SetRadius(BallRadius);
        // Flights are straight unless a test turns gravity on again.
        m_Ball.SetUsesGravity(false);
    }
};
}

REFLECT(Witness)
{
    // These methods override nothing, so the engine can know them only by what is registered here.
    METHOD(OnTriggerEnter);
    METHOD(OnCollisionEnter);
    METHOD(OnTriggerExit);
}

TEST_F(PhysicsTest, NoBallSlipsThroughASwingingBat)
{
    GameObject& hands = GameObject::Create("hands");
    hands.GetTransform().SetPosition({ 0, 1.2f, 0 });
    for (const char* name : { "pad", "bat" })
    {
        BoxCollider& box = MakeBox(name, Zero, { 0.11f, 0.9f, 0.04f }, true);
        box.GetGameObject().SetParent(&hands, false);
        // The boxes hang from the hands with their upper ends at the pivot. The pad is 0.1 m
        // further along the ball's way, so the bat must be met first.
        box.GetTransform().SetLocalPosition({ 0, -0.45f, name[0] == 'p' ? -0.1f : 0.0f });
    }

    Random random(45);
    for (int i = 0; i < 10000; ++i)
    {
        m_Witness.diary.clear();
        float swing = random.Float(-1.2f, -0.6f);
        m_Ball.Place({ random.Float(-0.05f, 0.05f), random.Float(0.8f, 1.0f), random.Float(0.7f, 1.1f) });
        // The ball flies 0.36 m in a step, nine times the thickness of the bat, so looking only at
        // the ends of steps would miss it.
        m_Ball.SetVelocity({ 0, 0, -45 });
        while (m_Object.GetTransform().GetPosition().z > -1)
        {
            // Set before each step, so the bat turns by 40 * 0.008 = 0.32 radians while the ball
            // flies. The physics must take both motions together.
            hands.GetTransform().SetRotation(glm::angleAxis(-swing, Right));
            swing += 40 * StepSeconds;  // the tip moves at 36 m/s
            Step();
        }
        // When an overlap ends isn't the matter here. What remains must name each box once, in the
        // order of the flight.
        std::erase_if(m_Witness.diary, [](const std::string& line) { return line.starts_with("leaves"); });
        ASSERT_EQ(m_Witness.diary, (Diary{ "bat", "pad" })) << i;
    }
}

TEST_F(PhysicsTest, AnOverlapIsToldOnceHoweverItBegan)
{
    BoxCollider& box = MakeBox("box", Zero, { 1, 1, 1 }, true);

    struct Case
    {
        const char*           name;
        std::function<void()> happens;
        Diary                 diary;
    };
    // Each case starts where the one before ended, so their order can't be changed. Place jumps
    // and meets nothing on its way, MoveTo passes through what lies between. Switching a collider
    // off tells no "leaves", and switching it on tells the overlap anew. In the last cases the box
    // is 2 m wide: at 1.2 its side is still 0.15 m from the ball's surface, at 1 it reaches the
    // ball's centre.
    const Case cases[] = {
        { "put inside", [&] { m_Ball.Place(Zero); }, { "box" } },
        { "the trigger turns solid", [&] { box.SetTrigger(false); }, {} },
        { "and a trigger again", [&] { box.SetTrigger(true); }, {} },
        { "with a second collider", [&] { m_Object.Add<SphereCollider>().SetRadius(0.02f); }, {} },
        { "put outside", [&] { m_Ball.Place(Forward * 5.0f); }, { "leaves box" } },
        { "put across", [&] { m_Ball.Place(Forward * -5.0f); }, {} },
        { "moved across", [&] { m_Ball.MoveTo(Forward * 5.0f); }, { "box", "leaves box" } },
        { "kinematic, moved inside", [&] { m_Ball.SetKinematic(true), m_Ball.MoveTo(Up * 0.2f); }, { "box" } },
        { "switched off", [&] { box.SetEnabled(false); }, {} },
        { "switched on around it", [&] { box.SetEnabled(true); }, { "box" } },
        { "shrunk", [&] { box.SetSize(Zero); }, { "leaves box" } },
        { "grown", [&] { box.GetTransform().SetLocalScale(Vector3(2)), box.SetSize(Vector3(1)); }, { "box" } },
        { "hidden and shown", [&] { m_Object.SetActive(false), m_Object.SetActive(true); }, { "box" } },
        { "the box is put away", [&] { box.GetTransform().SetPosition(Right * 9.0f); }, { "leaves box" } },
        { "and comes near", [&] { box.GetTransform().SetPosition(Right * 1.2f); }, {} },
        { "until they meet", [&] { box.GetTransform().SetPosition(Right); }, { "box" } },
    };
    // Starts outside the box with an empty step, so that the first case is a real change.
    m_Ball.Place({ 0, 0, -5 });
    Step();
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        m_Witness.diary.clear();
        c.happens();
        // The second step would show an overlap that is told twice.
        Step(2);
        EXPECT_EQ(m_Witness.diary, c.diary);
    }
}

TEST_F(PhysicsTest, AContactMayTurnTheBallAside)
{
    // A bat whose object is stretched, so that its own places run from -0.5 to 0.5.
    BoxCollider& bat     = MakeBox("bat", { 0.1f, 0, -0.05f }, { 1, 1, 1 }, true);
    Witness&     witness = bat.GetGameObject().Add<Witness>();
    bat.GetTransform().SetLocalScale({ 0.4f, 1, 0.1f });

    // After the contact three quarters of the step remain, 6 ms. What the contact sets applies to
    // just that time: 50 m/s upwards make the 0.3 m in the table, while a ball without speed stays
    // where it met the bat.
    struct Case
    {
        const char*           name;
        std::function<void()> turn;
        Vector3               end;
    };
    // The ball starts 0.1 m before the bat, flies 0.4 m in a step, and so meets it after a quarter of the step.
    const Case cases[] = {
        { "nothing is changed", [] {}, { 0, 0, -0.25f } },
        { "a new velocity", [&] { m_Ball.SetVelocity({ 0, 50, 0 }); }, { 0, 0.3f, 0.05f } },
        { "stopped", [&] { m_Ball.SetKinematic(true), m_Ball.SetVelocity(Zero); }, { 0, 0, 0.05f } },
        { "put elsewhere", [&] { m_Ball.Place({ 3, 0, 0 }), m_Ball.SetVelocity({ 0, 50, 0 }); }, { 3, 0.3f, 0 } },
        { "switched off", [&] { m_Object.SetActive(false); }, { 0, 0, 0.05f } },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        m_Witness.diary.clear();
        witness.diary.clear();
        // Runs inside Step, at the moment of the contact and not at the end of the step. The
        // ball's transform already shows the place where they met.
        m_Witness.onContact = [&](const Contact& contact) {
            EXPECT_LT(glm::distance(m_Object.GetTransform().GetPosition(), { 0, 0, 0.05f }), 0.001f);
            EXPECT_LT(glm::distance(contact.point, Zero), 0.001f);
            EXPECT_LT(glm::distance(contact.normal, Forward), 0.001f);
            // This is the ball's centre in the bat's stretched space, not the touched point: x is
            // (0 - 0.1) / 0.4 = -0.25 and z is (0.05 + 0.05) / 0.1 = 1, where the bat's surface
            // lies at 0.5.
            EXPECT_LT(glm::distance(contact.placeInOther, { -0.25f, 0, 1 }), 0.01f);
            EXPECT_NEAR(contact.flownPart, 0.25f, 0.001f);
            EXPECT_NEAR(contact.closingSpeed, 50, 0.01f);
            EXPECT_TRUE(witness.diary.empty());  // the ball hears of it first
            c.turn();
        };
        // An earlier case left the ball kinematic.
        m_Ball.SetKinematic(false);
        m_Ball.Place({ 0, 0, 0.15f });
        m_Ball.SetVelocity({ 0, 0, -50 });
        Step();
        EXPECT_LT(glm::distance(m_Object.GetTransform().GetPosition(), c.end), 0.001f);
        EXPECT_EQ(m_Witness.diary.at(0), "bat");
        // If the ball's callback switches the ball off, the bat isn't told of the contact any
        // more.
        EXPECT_EQ(witness.diary.empty(), !m_Object.GetIsActive());
        // Brings the ball back and far away, and lets a step end the overlap, or the next case
        // would begin with the bat already entered.
        m_Object.SetActive(true);
        m_Ball.Place({ 0, 0, 9 });
        m_Ball.SetVelocity(Zero);
        Step();
    }
}

TEST_F(PhysicsTest, ABodyThatAContactSwitchesOnStartsWhereItIs)
{
    MakeBox("stumps", { 0, 0, 0.2f }, { 0.3f, 0.8f, 0.1f }, true);
    GameObject& bail = GameObject::Create("bail");
    bail.GetTransform().SetPosition({ 0, 0.7f, 10 });
    // The Body is added in the middle of a step, when the other bodies have already been given
    // their start and end places.
    m_Witness.onContact = [&](const Contact&) { bail.Add<Body>(); };
    m_Ball.SetVelocity({ 0, 0, 30 });
    Step();
    ASSERT_TRUE(bail.Get<Body>());
    // Compared exactly: neither the origin nor any part of the running step may show in the place.
    EXPECT_EQ(bail.GetTransform().GetPosition(), Vector3(0, 0.7f, 10));
}

TEST_F(PhysicsTest, ABallBouncesAndThenRolls)
{
    // The centre lies at -1 and the box is 2 m high, so its top is at 0.
    BoxCollider& ground = MakeBox("ground", { 0, -1, 0 }, { 200, 2, 200 }, false);
    ground.SetSurface(0.5f, 0.5f);
    m_Collider.SetSurface(0.5f, 0.5f);
    m_Ball.SetUsesGravity(true);
    // Drag on the spin would disturb the rolling that is measured at the end.
    m_Ball.SetSpinDrag(0);
    // The lowest point of the ball is 1 m above the ground, which makes the height after the
    // bounce a plain share of 1.
    m_Ball.Place({ 0, 1 + BallRadius, 0 });
    m_Ball.SetVelocity({ 0, 0, 5 });

    float highestAfterBounce = 0;
    for (int step = 0; step < 500; ++step)
    {
        Step();
        const float height = m_Object.GetTransform().GetPosition().y - BallRadius;
        ASSERT_GE(height, -0.001f) << step;
        // Only a rising ball that has already hit something counts, or the height of the drop
        // would be taken.
        if (!m_Witness.diary.empty() && m_Ball.GetVelocity().y > 0)
            highestAfterBounce = std::max(highestAfterBounce, height);
    }
    EXPECT_EQ(m_Witness.diary.at(0), "hits ground");
    EXPECT_NEAR(highestAfterBounce, 0.25f, 0.02f);  // half the speed, a quarter of the height

    // Friction took what a rolling ball needs for its spin, and nothing more.
    EXPECT_NEAR(m_Ball.GetVelocity().z, 5 * 5.0f / 7, 0.001f);
    // Rolling without sliding means that spin times radius equals speed. A solid ball that lands
    // without spin keeps 5/7 of its speed when it gets there, so 5 m/s become about 3.57.
    EXPECT_NEAR(m_Ball.GetSpin().x * BallRadius, m_Ball.GetVelocity().z, 0.001f);
    EXPECT_NEAR(m_Object.GetTransform().GetPosition().y, BallRadius, 0.001f);
}

// Corners, edges and walls that come closer, at any speed: a ball that is hit into the nets must not get out.
TEST_F(PhysicsTest, SolidWallsKeepABallIn)
{
    const Vector3 sides[] = { Right, -Right, Up, -Up, Forward, -Forward };
    // Each wall is 2 m thick along its own axis and 6 m wide across it. With the centre at 2 the
    // inner faces lie at 1, and the walls overlap at the corners, so no gap is left.
    for (const Vector3 side : sides)
        MakeBox("wall", side * 2.0f, Vector3(6) - glm::abs(side) * 4.0f, false).SetSurface(0.3f, 0.9f);
    GameObject& pusher = MakeBox("pusher", Zero, { 0.5f, 0.5f, 0.5f }, false).GetGameObject();
    m_Collider.SetSurface(0.3f, 0.9f);
    m_Ball.SetUsesGravity(true);

    Random random(3);
    for (int step = 0; step < 20000; ++step)
    {
        if (step % 100 == 0)
        {
            // At 0.9 from the middle the ball starts clear of the walls, as 0.9 + 0.05 < 1, and
            // also of the pusher, whose corners stay within 0.8.
            m_Ball.Place(random.OnUnitSphere() * 0.9f);
            m_Ball.SetVelocity(random.OnUnitSphere() * random.Float(0, 90));
            m_Ball.SetSpin(random.OnUnitSphere() * 150.0f);
        }
        const float turn = 0.02f * static_cast<float>(step);
        // The pusher circles 0.4 m from the middle at about 1 m/s and turns as it goes. It reaches
        // no further than about 0.7 towards a wall, so the ball of 0.1 m isn't squeezed without a
        // way out.
        pusher.GetTransform().SetPose(Vector3(std::sin(turn), std::cos(turn), 0) * 0.4f, glm::angleAxis(turn, Forward));
        Step();
        const Vector3 place = glm::abs(m_Object.GetTransform().GetPosition());
        // The centre of a ball that touches a wall is at 0.95. One centimetre more is allowed.
        ASSERT_LT(std::max({ place.x, place.y, place.z }), 1 - BallRadius + 0.01f) << step;
    }
}

TEST_F(PhysicsTest, QueriesKnowTheLatestPlaces)
{
    BoxCollider& box = MakeBox("box", Zero, { 2, 2, 2 }, false);
    // Far larger than the rest and on a layer of its own, so the rays below start inside it.
    MakeBox("hall", Zero, { 100, 100, 100 }, true).GetGameObject().SetLayer(3);
    m_Ball.Place({ 0, 0, 5 });
    // No step follows, so the queries themselves have to take in the moved transforms.
    box.GetTransform().SetPosition({ 10, 0, 0 });
    box.GetTransform().SetRotation(FromEulerDegrees({ 0, 45, 0 }));

    // Turned by 45 degrees, a side of 2 m reaches half its diagonal: 1.414 m.
    EXPECT_NEAR(box.GetBounds().extents.x, std::sqrt(2.0f), 0.001f);

    // The hall, in which everything starts, is passed over by rays.
    const Physics&                    physics = Physics::Get();
    const std::optional<Physics::Hit> hit     = physics.CastRay({ { 10, 9, 0 }, -Up });
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, &box);
    // From a height of 9 down to the top of the box at 1.
    EXPECT_NEAR(hit->distance, 8, 0.001f);
    EXPECT_FALSE(physics.CastRay({ { 10, 9, 0 }, -Up }, 1000, 1u << 3));
    // The box ends at 10 + 1.414 = 11.414, so a ray at 12 passes it.
    EXPECT_FALSE(physics.CastRay({ { 12, 9, 0 }, -Up }));
}

TEST_F(PhysicsTest, RaysMeetAMeshWhereItsObjectShowsIt)
{
    MeshData data;
    // The triangle covers the half of the square where z is at least x.
    for (const Vector3 corner : { Vector3(-1, 0, -1), Vector3(-1, 0, 1), Vector3(1, 0, 1) })
        data.vertices.push_back({ .position = corner });
    data.indices = { 0, 1, 2 };

    GameObject&   object = GameObject::Create("pad");
    MeshCollider& pad    = object.Add<MeshCollider>();
    pad.SetMesh(std::make_shared<Mesh>(data));
    object.GetTransform().SetPosition({ 0, 3, 0 });
    object.GetTransform().SetLocalScale({ 2, 1, 1 });

    // Divided by the scale, x is -0.75, which lies in the triangle. Without the scale, -1.5 would
    // be off the mesh.
    const std::optional<Physics::Hit> hit = Physics::Get().CastRay({ { -1.5f, 5, 0.5f }, -Up });
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, &pad);
    EXPECT_LT(glm::distance(hit->point, { -1.5f, 3, 0.5f }), 0.0001f);
    // This ray is inside the mesh's bounds, at 0.75 and -0.5 in its own space, but on the empty
    // side of the diagonal.
    EXPECT_FALSE(Physics::Get().CastRay({ { 1.5f, 5, -0.5f }, -Up })) << "beside the triangle";
}

TEST_F(PhysicsTest, AWalkerSlidesAlongWalls)
{
    MakeBox("floor", { 0, -1, 0 }, { 20, 2, 20 }, false);
    MakeBox("wall", { 3, 0, 0 }, { 2, 20, 20 }, false);
    GameObject& object = GameObject::Create("walker");
    Body&       walker = object.Add<Body>();
    object.Add<CapsuleCollider>().SetRadius(0.4f);
    walker.SetKinematic(true);
    // Starts 0.5 m too high. At 0.02 m a call it needs about 25 calls to come down.
    walker.Place({ 0, 1.5f, 0 });

    bool stands = false;
    // Walk moves the body at once, without a step of the engine. Only the result of the last call
    // is kept.
    for (int i = 0; i < 100; ++i)
        stands = walker.Walk({ 0.05f, -0.02f, 0.05f });
    EXPECT_TRUE(stands);
    // The wall's face is at 2 and the radius 0.4, so x ends at 1.6. Along the wall nothing is
    // lost: 100 * 0.05 = 5.
    EXPECT_LT(glm::distance(object.GetTransform().GetPosition(), { 1.6f, 1, 5 }), 0.01f);
}

// The same ball in every step, at any frame rate, also where it stutters, and in any build: the last place was written
// down in a debug build.
TEST_F(PhysicsTest, ARecordedBallComesBackBitByBit)
{
    BoxCollider& ground = MakeBox("ground", { 0, -1, 0 }, { 200, 2, 200 }, false);
    ground.SetSurface(0.3f, 0.7f);
    MakeBox("stumps", { 0.2f, 0.4f, -3 }, { 0.3f, 0.8f, 0.1f }, false);
    m_Ball.SetUsesGravity(true);
    m_Ball.SetDrag(0.1f);

    constexpr std::size_t Steps = 250;
    std::vector<Vector3>  recorded;
    for (const double framesPerSecond : { 30, 60, 144 })
    {
        SCOPED_TRACE(framesPerSecond);
        // Place, velocity and spin are all set anew, as anything left from the run before would
        // change the flight.
        m_Ball.Place({ 0.13f, 2.1f, 9 });
        m_Ball.SetVelocity({ 0.31f, -3, -31 });
        m_Ball.SetSpin({ -90, 20, 5 });
        m_Witness.places.clear();
        // Every twentieth frame lasts 0.2 s and so holds about 25 steps. A run can end with more
        // than 250 places, and the rest is cut off below.
        for (int frame = 1; m_Witness.places.size() < Steps; ++frame)
            m_Engine.RunFrame(frame % 20 == 0 ? 0.2 : 1 / framesPerSecond);
        m_Witness.places.resize(Steps);
        // The first rate makes the record, the others must match it without any tolerance.
        if (recorded.empty())
            recorded = m_Witness.places;
        EXPECT_EQ(m_Witness.places, recorded);
    }
    // Hexadecimal floats spell out every bit, with no rounding from decimal digits. The height is
    // about 0.05, the radius of the ball, which has come to the ground.
    EXPECT_EQ(recorded.back(), Vector3(0x1.5b4178p-1f, 0x1.9999b2p-5f, -0x1.71d9c6p+0f));
}
