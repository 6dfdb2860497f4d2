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

    Types::Add<AudioLevels>("AudioLevels");
    Types::Add<AudioSource>("AudioSource");
    Types::Add<Camera>("Camera");
    Types::Add<SpriteRenderer>("SpriteRenderer");
    Types::Add<Material>("Material");
    Types::Add<Skeleton>("Skeleton");
    Types::Add<Animator>("Animator");
    Types::Add<ParticleEffect>("ParticleEffect");
    Types::Add<Canvas>("Canvas");
    Types::Add<CanvasGroup>("CanvasGroup");
    Types::Add<RectMask>("RectMask");
    Types::Add<Text>("Text");
    Types::Add<FontMaterial>("FontMaterial");
    Types::Add<Image>("Image");
    Types::Add<VideoPlayer>("VideoPlayer");
    Types::Add<TouchArea>("TouchArea");
    Types::Add<Button>("Button");
    Types::Add<Toggle>("Toggle");
    Types::Add<Slider>("Slider");
    Types::Add<TextField>("TextField");
    Types::Add<ScrollView>("ScrollView");
    Types::Add<Row>("Row");
    Types::Add<Column>("Column");
    Types::Add<Grid>("Grid");
    Types::Add<Lines>("Lines");
    Types::Add<ListView>("ListView");
    Types::Add<ContentSizeFitter>("ContentSizeFitter");
    Types::Add<LeastSize>("LeastSize");

    Types::Add<BoxCollider>("BoxCollider");
    Types::Add<CapsuleCollider>("CapsuleCollider");
    Types::Add<CircleCollider>("CircleCollider");
    Types::Add<PolygonCollider>("PolygonCollider");
    Types::Add<ColliderHitTester>("ColliderHitTester");
}

}  // namespace Engine
