#include "engine/app/EngineTypes.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetFiles.h"
#include "engine/audio/AudioAssets.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/pictures/PictureFiles.h"
#include "engine/input/Collider.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LeastSize.h"
#include "engine/ui/Lines.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchArea.h"
#include "engine/video/VideoPlayer.h"

namespace Engine {

void RegisterEngineTypes() {
    RegisterWrittenAssets();
    RegisterFonts();
    RegisterAudioAssets();
    RegisterPictureFiles();
    AssetFiles::AddKind<SkeletonData>(".skeleton", &SkeletonData::Read);
    AssetFiles::AddKind<AnimatorData>(".animator", &AnimatorData::Read);
    AssetFiles::AddKind<ParticleData>(".particles", &ParticleData::Read);

    ADD_TYPES(AudioLevels, AudioSource, Camera, SpriteRenderer, Material, Skeleton, Animator, ParticleEffect,
              Canvas, CanvasGroup, RectMask, Text, FontMaterial, Image, VideoPlayer, TouchArea, Button,
              Toggle, Slider, TextField, ScrollView, Row, Column, Grid, Lines, ListView, ContentSizeFitter,
              LeastSize, BoxCollider, CapsuleCollider, CircleCollider, PolygonCollider, ColliderHitTester);
}

}  // namespace Engine
