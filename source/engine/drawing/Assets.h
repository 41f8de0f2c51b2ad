#pragma once

class Resources;

// Teaches the resources to load meshes (.mesh), textures (.png) and materials (.material).
void RegisterDrawingAssets(Resources& resources);
