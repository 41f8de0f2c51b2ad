/*
 * Builds skinned, textured meshes from nets of quads and triangles. Faces refer to shared corners
 * by index, so shrinking, smoothing and skinning work on corners, and Finish turns these into
 * vertices. The order of calls matters: faces come before ShrinkOnto, final places before normals
 * and weights, and both before AddMirrored, which copies what the corners hold at that time.
 * Finish needs the normals to tell which side of a triangle is outside. Append joins the resulting
 * sculptures, and MakeMeshes cuts the skeleton down to the bones that a near and a far one use
 * together.
 */
#include "baker/cast/Cage.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace
{
constexpr std::size_t BonesPerVertex = 4;
constexpr int         FullWeight     = 255;

// Rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128. Clamping first keeps the cast within
// a byte.
std::uint8_t ToByte(float part)
{
    return static_cast<std::uint8_t>(Clamp01(part) * 255 + 0.5f);
}

// How much light reaches a place: checks at growing distances how close the body is.
float GetOpenness(const Shape& body, Vector3 place, Vector3 normal)
{
    constexpr std::array ProbeMetres{ 0.012f, 0.03f, 0.06f, 0.11f };
    constexpr float      FarProbesCountLess = 0.72f;
    constexpr float      Strength           = 0.34f;

    float shade = 0, share = 1;
    for (const float distance : ProbeMetres)
    {
        // Above an open, flat surface the body is as far away as the probe has gone, so nothing is
        // added. If the first probe at 0.012 finds the body 0.006 away, it adds 0.5, which alone
        // lowers the result to 1 - 0.5 * 0.34 = 0.83.
        shade += share * std::max(0.0f, distance - body(place + normal * distance)) / distance;
        share *= FarProbesCountLess;
    }
    return Clamp01(1 - shade * Strength);
}

std::vector<MeshBone> GetMeshBones()
{
    std::vector<MeshBone> bones;
    for (const RestingBone& bone : Skeleton::GetBones())
        bones.push_back({ bone.path, glm::translate(Matrix4(1), -bone.place) });
    return bones;
}
}

BoneWeights OnlyOn(Bone bone)
{
    BoneWeights weights{};
    weights[static_cast<std::size_t>(bone)] = 1;
    return weights;
}

// Weights as parts of 255. Their sum must be exact, or the vertex would be pulled towards the origin.
void SetWeights(MeshVertex& vertex, const BoneWeights& weights)
{
    std::array<std::size_t, BoneCount> order;
    for (std::size_t i = 0; i < BoneCount; ++i)
        order[i] = i;
    // Equal weights are ordered by bone index, so the choice among them is always the same.
    std::partial_sort(order.begin(), order.begin() + BonesPerVertex, order.end(),
                      [&](std::size_t a, std::size_t b) { return weights[a] != weights[b] ? weights[a] > weights[b] : a < b; });

    // Dividing by this sum makes up for the weaker bones that are dropped. At least one weight
    // must be above 0.
    float sum = 0;
    for (std::size_t i = 0; i < BonesPerVertex; ++i)
        sum += weights[order[i]];

    int rest = FullWeight;
    for (std::size_t i = 0; i < BonesPerVertex; ++i)
    {
        vertex.weights[i] = ToByte(weights[order[i]] / sum);
        vertex.bones[i]   = vertex.weights[i] > 0 ? static_cast<std::uint8_t>(order[i]) : 0;
        rest -= vertex.weights[i];
    }
    // Rounding can miss 255 slightly, and the strongest bone takes the difference: four equal
    // weights give 4 * 64 = 256, so the first becomes 63.
    vertex.weights[0] = static_cast<std::uint8_t>(vertex.weights[0] + rest);
}

void Sculpture::Append(const Sculpture& other)
{
    const auto firstVertex = static_cast<std::uint32_t>(mesh.vertices.size());
    mesh.vertices.insert(mesh.vertices.end(), other.mesh.vertices.begin(), other.mesh.vertices.end());
    for (const std::uint32_t index : other.mesh.indices)
        mesh.indices.push_back(firstVertex + index);
    surfaces.insert(surfaces.end(), other.surfaces.begin(), other.surfaces.end());
    // Both sculptures list the full skeleton, so the bone indices keep their meaning. An empty
    // sculpture gets its bones here.
    mesh.bones     = other.mesh.bones;
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
}

MeshPair MakeMeshes(const Sculpture& near, const Sculpture& far)
{
    // A bone counts as used if either model has weight on it, which gives both the same list.
    // Slots without weight are skipped, because SetWeights fills them with bone 0.
    std::array<bool, BoneCount> isUsed{};
    for (const Sculpture* sculpture : { &near, &far })
        for (const MeshVertex& vertex : sculpture->mesh.vertices)
            for (std::size_t i = 0; i < vertex.bones.size(); ++i)
                if (vertex.weights[i] > 0)
                    isUsed[vertex.bones[i]] = true;

    std::array<std::uint8_t, BoneCount> newIndex{};
    std::vector<MeshBone>               bones;
    const std::vector<MeshBone>         all = GetMeshBones();
    for (std::size_t i = 0; i < BoneCount; ++i)
        if (isUsed[i])
        {
            // If only bones 3 and 7 are used, they become 0 and 1. From here on, the indices in
            // the vertices no longer match Bone.
            newIndex[i] = static_cast<std::uint8_t>(bones.size());
            bones.push_back(all[i]);
        }

    MeshPair pair{ near.mesh, far.mesh };
    for (MeshData* mesh : { &pair.near, &pair.far })
    {
        mesh->bones = bones;
        for (MeshVertex& vertex : mesh->vertices)
            for (std::uint8_t& bone : vertex.bones)
                bone = newIndex[bone];
    }
    return pair;
}

MeshData MakeSkeletonMesh()
{
    MeshData mesh;
    mesh.bones = GetMeshBones();
    return mesh;
}

int Cage::AddCorner(Vector3 place, bool isFixed)
{
    Corner corner;
    corner.place   = place;
    corner.isFixed = isFixed;
    corners.push_back(corner);
    return static_cast<int>(corners.size()) - 1;
}

// These corners are fixed, so ShrinkOnto leaves them in place, but functions such as
// ComputeNormals and SkinWith still overwrite the normal and weights given here.
int Cage::AddCorner(Vector3 place, Vector3 normal, const BoneWeights& weights)
{
    corners.push_back({ place, glm::normalize(normal), weights, true });
    return static_cast<int>(corners.size()) - 1;
}

void Cage::AddQuad(const std::array<int, 4>& quad, const std::array<Vector2, 4>& texture, Surface surface)
{
    m_Faces.push_back({ quad, texture, 4, surface });
}

void Cage::AddTriangle(const std::array<int, 3>& triangle, const std::array<Vector2, 3>& texture, Surface surface)
{
    // The third corner is repeated to fill the fourth slot. This makes the second cross product in
    // GetFaceNormal zero, and the count of 3 keeps GetNeighbours from linking the corner to
    // itself.
    m_Faces.push_back({ { triangle[0], triangle[1], triangle[2], triangle[2] },
                        { texture[0], texture[1], texture[2], texture[2] },
                        3,
                        surface });
}

void Cage::Bridge(const Ring& from, const Ring& to, const Band& band, const std::function<bool(int)>& isHole)
{
    const std::size_t count  = from.size();
    // Also accepts `count`, one past the last corner: with 8 corners, the last quad runs from
    // 0.875 to 1, although its right side uses the corners of column 0. A list in `band.across`
    // therefore needs one more entry than the ring has corners.
    const auto        across = [&](std::size_t column) {
        return band.across ? (*band.across)[column] : static_cast<float>(column) / static_cast<float>(count);
    };
    for (std::size_t column = 0; column < count; ++column)
    {
        if (isHole && isHole(static_cast<int>(column)))
            continue;
        const std::size_t next = (column + 1) % count;
        const float       left = across(column), right = across(column + 1);
        AddQuad({ from[column], from[next], to[next], to[column] },
                { Vector2(left, band.from), Vector2(right, band.from), Vector2(right, band.to), Vector2(left, band.to) },
                band.surface);
    }
}

void Cage::Close(const Ring& ring, int tip, const Band& band)
{
    const std::size_t count  = ring.size();
    const auto        across = [&](std::size_t column) {
        return band.across ? (*band.across)[column] : static_cast<float>(column) / static_cast<float>(count);
    };
    for (std::size_t column = 0; column < count; ++column)
    {
        // The tip's texture place lies in the middle of each triangle's base, such as 0.0625 for
        // the first of 8, so Finish gives the tip several vertices.
        const float left = across(column), right = across(column + 1);
        AddTriangle({ ring[column], ring[(column + 1) % count], tip },
                    { Vector2(left, band.from), Vector2(right, band.from), Vector2((left + right) / 2, band.to) },
                    band.surface);
    }
}

void Cage::AddSheet(const std::vector<Ring>& rows, Surface surface)
{
    // The last index gives exactly 1. With fewer than two rows or columns the loops below don't
    // get here, so this never divides by 0. The rows must be equally long.
    const auto part = [](std::size_t index, std::size_t count) {
        return static_cast<float>(index) / static_cast<float>(count - 1);
    };
    for (std::size_t row = 0; row + 1 < rows.size(); ++row)
        for (std::size_t column = 0; column + 1 < rows[row].size(); ++column)
        {
            const float top = part(row, rows.size()), bottom = part(row + 1, rows.size());
            const float left = part(column, rows[row].size()), right = part(column + 1, rows[row].size());
            AddQuad({ rows[row][column], rows[row][column + 1], rows[row + 1][column + 1], rows[row + 1][column] },
                    { Vector2(left, top), Vector2(right, top), Vector2(right, bottom), Vector2(left, bottom) }, surface);
        }
}

// An edge shared by two faces is entered by both, so its ends list each other twice. In the
// averages of ShrinkOnto and SmoothWeights, it counts double compared with an edge on an open
// border.
std::vector<std::vector<int>> Cage::GetNeighbours() const
{
    std::vector<std::vector<int>> neighbours(corners.size());
    for (const Face& face : m_Faces)
        for (int i = 0; i < face.count; ++i)
        {
            const int from = face.corners[static_cast<std::size_t>(i)];
            const int to   = face.corners[static_cast<std::size_t>((i + 1) % face.count)];
            neighbours[static_cast<std::size_t>(from)].push_back(to);
            neighbours[static_cast<std::size_t>(to)].push_back(from);
        }
    return neighbours;
}

void Cage::ShrinkOnto(const Shape& shape, int slides)
{
    constexpr float SlideTowardsNeighbours = 0.4f;

    for (Corner& corner : corners)
        if (!corner.isFixed)
            corner.place = MoveOnto(shape, corner.place);

    const std::vector<std::vector<int>> neighbours = GetNeighbours();
    for (int slide = 0; slide < slides; ++slide)
    {
        // Working from a copy makes the result independent of the order of the corners.
        const std::vector<Corner> before = corners;
        for (std::size_t i = 0; i < corners.size(); ++i)
        {
            if (corners[i].isFixed || neighbours[i].empty())
                continue;
            Vector3 middle = Zero;
            for (const int neighbour : neighbours[i])
                middle += before[static_cast<std::size_t>(neighbour)].place;
            middle /= static_cast<float>(neighbours[i].size());
            // The step of 40 % towards the neighbours' middle can leave the shape, so the corner
            // is moved onto it again. Fixed corners don't slide, but still pull on their
            // neighbours.
            corners[i].place = MoveOnto(shape, glm::mix(before[i].place, middle, SlideTowardsNeighbours), 2);
        }
    }
}

void Cage::TakeNormalsFrom(const Shape& shape)
{
    for (Corner& corner : corners)
        corner.normal = DirectionOut(shape, corner.place);
}

Vector3 Cage::GetFaceNormal(const Face& face) const
{
    const auto place = [&](std::size_t corner) { return corners[static_cast<std::size_t>(face.corners[corner])].place; };
    // Adds up the triangles 0, 1, 2 and 0, 2, 3. The result isn't normalized: its length grows
    // with the area, so large faces count for more in ComputeNormals.
    return glm::cross(place(1) - place(0), place(2) - place(0)) + glm::cross(place(2) - place(0), place(3) - place(0));
}

void Cage::ComputeNormals()
{
    for (Corner& corner : corners)
        corner.normal = Zero;
    for (const Face& face : m_Faces)
        for (int i = 0; i < face.count; ++i)
            corners[static_cast<std::size_t>(face.corners[static_cast<std::size_t>(i)])].normal += GetFaceNormal(face);
    // A corner without faces, or with faces that cancel out, has no direction to normalize and
    // gets Up.
    for (Corner& corner : corners)
        corner.normal = glm::length(corner.normal) > 0 ? glm::normalize(corner.normal) : Up;
}

// `inside` gives, for a corner's place, the point that its normal should face away from. Flipping
// a normal can also turn triangles around, because Finish goes by the normals.
void Cage::TurnNormalsAwayFrom(const std::function<Vector3(Vector3)>& inside)
{
    for (Corner& corner : corners)
        if (glm::dot(corner.normal, corner.place - inside(corner.place)) < 0)
            corner.normal = -corner.normal;
}

void Cage::SkinWith(const std::function<BoneWeights(Vector3)>& weightsOf)
{
    for (Corner& corner : corners)
        corner.weights = weightsOf(corner.place);
}

void Cage::SmoothWeights(int passes)
{
    constexpr float ShareOfNeighbours = 0.45f;

    const std::vector<std::vector<int>> neighbours = GetNeighbours();
    for (int pass = 0; pass < passes; ++pass)
    {
        const std::vector<Corner> before = corners;
        for (std::size_t i = 0; i < corners.size(); ++i)
        {
            if (neighbours[i].empty())
                continue;
            // A corner keeps 55 % and takes 45 % from its neighbours' average, so weights that add
            // up to 1 everywhere still do. A weight of 1 among neighbours with 0 becomes 0.55
            // after one pass.
            const float share = ShareOfNeighbours / static_cast<float>(neighbours[i].size());
            for (std::size_t bone = 0; bone < BoneCount; ++bone)
            {
                float weight = before[i].weights[bone] * (1 - ShareOfNeighbours);
                for (const int neighbour : neighbours[i])
                    weight += before[static_cast<std::size_t>(neighbour)].weights[bone] * share;
                corners[i].weights[bone] = weight;
            }
        }
    }
}

void Cage::AddMirrored()
{
    // Both lists grow below, so their sizes are taken first; otherwise the loops would go on to
    // mirror the copies.
    const std::size_t cornerCount = corners.size(), faceCount = m_Faces.size();
    for (std::size_t i = 0; i < cornerCount; ++i)
    {
        Corner mirrored = corners[i];
        mirrored.place  = MirrorX(mirrored.place);
        mirrored.normal = MirrorX(mirrored.normal);
        for (std::size_t bone = 0; bone < BoneCount; ++bone)
            mirrored.weights[static_cast<std::size_t>(Skeleton::GetMirrored(static_cast<Bone>(bone)))] =
                corners[i].weights[bone];
        corners.push_back(mirrored);
    }
    for (std::size_t i = 0; i < faceCount; ++i)
    {
        // The copy keeps the order of its corners, which runs the other way around once mirrored.
        // Finish corrects that by the normals, so ComputeNormals has to run before AddMirrored.
        Face mirrored = m_Faces[i];
        for (int& corner : mirrored.corners)
            corner += static_cast<int>(cornerCount);
        m_Faces.push_back(mirrored);
    }
}

Sculpture Cage::Finish(const Shape& body) const
{
    constexpr float SmallestArea = 1e-9f;  // smaller triangles aren't visible, and have no clear direction

    Sculpture sculpture;
    sculpture.mesh.bones = GetMeshBones();

    // A corner becomes one vertex for each place that it has in a texture.
    using Key = std::tuple<int, float, float>;
    // Texture places are compared exactly. At the seam of a ring, 0 and 1 differ, which gives two
    // vertices with the same position and normal.
    std::map<Key, std::uint32_t> vertices;
    // -1 means not computed yet. Vertices of the same corner share one value, so the body is
    // probed once per corner.
    std::vector<float>           openness(corners.size(), -1);

    const auto vertexOf = [&](const Face& face, std::size_t i) {
        const int     index       = face.corners[i];
        const Vector2 texture     = GetTexturePlace(face.surface, face.texture[i]);
        const auto    next        = static_cast<std::uint32_t>(sculpture.mesh.vertices.size());
        const auto [known, isNew] = vertices.emplace(Key(index, texture.x, texture.y), next);
        if (!isNew)
            return known->second;

        const Corner&      corner = corners[static_cast<std::size_t>(index)];
        const SurfaceInfo& info   = GetInfo(face.surface);
        float&             open   = openness[static_cast<std::size_t>(index)];
        if (open < 0)
            open = body ? GetOpenness(body, corner.place, corner.normal) : 1;

        MeshVertex vertex;
        vertex.position = corner.place;
        vertex.normal   = corner.normal;
        vertex.texture  = texture;
        vertex.surface  = { ToByte(open), ToByte(info.gloss), ToByte(info.isSkin ? 1 : 0), 0 };
        SetWeights(vertex, corner.weights);
        sculpture.mesh.vertices.push_back(vertex);
        return next;
    };

    for (const Face& face : m_Faces)
    {
        const auto corner = [&](std::size_t i) -> const Corner& { return corners[static_cast<std::size_t>(face.corners[i])]; };
        const auto addTriangle = [&](std::size_t a, std::size_t b, std::size_t c) {
            const Vector3 outside = corner(a).normal + corner(b).normal + corner(c).normal;
            const Vector3 across  = glm::cross(corner(b).place - corner(a).place, corner(c).place - corner(a).place);
            // This length is twice the triangle's area. Returning before vertexOf is called means
            // that a skipped triangle creates no vertices.
            if (glm::length(across) < SmallestArea)
                return;
            // Swapping two corners turns the triangle, so that its cross product points to the
            // same side as the corners' normals.
            if (glm::dot(across, outside) < 0)
                std::swap(b, c);
            sculpture.mesh.indices.insert(sculpture.mesh.indices.end(),
                                          { vertexOf(face, a), vertexOf(face, b), vertexOf(face, c) });
            sculpture.surfaces.push_back(face.surface);
        };
        if (face.count == 3)
        {
            addTriangle(0, 1, 2);
        }
        else if (glm::distance(corner(0).place, corner(2).place) <= glm::distance(corner(1).place, corner(3).place))
        {
            // Splitting along the shorter diagonal avoids long, thin triangles. If both are
            // equally long, the one between corners 0 and 2 is used.
            addTriangle(0, 1, 2);
            addTriangle(0, 2, 3);
        }
        else
        {
            addTriangle(0, 1, 3);
            addTriangle(1, 2, 3);
        }
    }
    sculpture.mesh.subMeshes = { { 0, static_cast<std::uint32_t>(sculpture.mesh.indices.size()) } };
    return sculpture;
}
