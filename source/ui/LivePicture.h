#pragma once

class Camera;
class RawImage;

// Moving models on a canvas: the image shows what the camera sees. Called each frame, it follows the image's size.
void ShowLivePicture(Camera& camera, RawImage& image);
