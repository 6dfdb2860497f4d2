#include "game/GameTypes.h"

#include "framework/utils/GraphicsOrderer.h"
#include "game/core/FontHolder.h"
#include "game/core/camera/AspectUtility.h"
#include "game/core/camera/CameraScroll.h"
#include "game/core/camera/CameraScrollController.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/camera/DoubleFingerZoom.h"
#include "game/core/loading/LoadingErrorWindow.h"
#include "game/core/loading/LoadingScreen.h"
#include "game/core/loading/LoadingStarter.h"
#include "game/core/loading/SceneOpener.h"
#include "game/core/sound/AtmosphereSoundPlayer.h"
#include "game/core/sound/AudioSettings.h"
#include "game/core/sound/SkeletonAnimationSoundPlayer.h"
#include "game/core/sound/SoundManager.h"
#include "game/core/starters/EntryPointStarter.h"
#include "game/core/starters/KitchenStarter.h"
#include "game/core/starters/RoomStarter.h"
#include "game/core/starters/StartScreen.h"
#include "game/core/starters/StartStarter.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/pools/FoodPoolsHolder.h"
#include "game/kitchen/pools/TimerPoolsHolder.h"
#include "game/kitchen/visitors/VisitorView.h"
#include "game/publisher/VelkManager.h"
#include "game/tools/ForceUpdateWindow.h"
#include "game/tools/shelf/AskWindow.h"
#include "game/tools/shelf/Shelf.h"
#include "game/tools/shelf/WidgetShelf.h"
#include "game/tools/shelf/WindowShelf.h"
#include "game/ui/hud/BaseLayoutUI.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/EventIconsScrollView.h"
#include "game/ui/hud/MovingUIElement.h"
#include "game/ui/widgets/AnimatedCounter.h"
#include "game/ui/widgets/AssetsHolder.h"
#include "game/ui/widgets/BaseTab.h"
#include "game/ui/widgets/CameraWrapper.h"
#include "game/ui/widgets/Effects.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/LocaleText.h"
#include "game/ui/widgets/LockView.h"
#include "game/ui/widgets/MultiImageButton.h"
#include "game/ui/widgets/PaginationCreator.h"
#include "game/ui/widgets/ParticlesWrapper.h"
#include "game/ui/widgets/ProgressBar.h"
#include "game/ui/widgets/RadialProgressBar.h"
#include "game/ui/widgets/ScrollAreaMask.h"
#include "game/ui/widgets/ScrollAreaWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/widgets/TimerView.h"
#include "game/ui/widgets/TitleWaveAnimation.h"
#include "game/ui/widgets/ToggleSwitch.h"
#include "game/ui/widgets/ToggleWrapper.h"
#include "game/ui/widgets/VersionLabel.h"
#include "game/ui/widgets/WarpedText.h"
#include "game/ui/windows/ExitConfirmationWindow.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/ScreenBlurController.h"
#include "game/ui/windows/UICanvas.h"
#include "game/ui/windows/UIScaler.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowCanvas.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowDebugText.h"

namespace Zadodir {

// One line for each component and data class: Types::Add<StartLevelWindow>("StartLevelWindow");
void RegisterGameTypes() {
    using Engine::Types;
    Types::Add<ShelfEase>("ShelfEase");
    Types::Add<ShelfBoard>("ShelfBoard");
    Types::Add<ShelfTrickButton>("ShelfTrickButton");
    Types::Add<ShelfGuest>("ShelfGuest");
    Types::Add<ShelfEffect>("ShelfEffect");
    Types::Add<AskWindow>("AskWindow");
    Types::Add<ShelfOpener>("ShelfOpener");
    Types::Add<ShelfWindow>("ShelfWindow");
    Types::Add<ShelfSwitches>("ShelfSwitches");
    Types::Add<ShelfDoor>("ShelfDoor");
    Types::Add<WidgetShelf>("WidgetShelf");
    Types::Add<WindowShelf>("WindowShelf");

    // Scenes and what begins in them
    Types::Add<VelkManager>("VelkManager");
    Types::Add<SplashScreenHolder>("SplashScreenHolder");
    Types::Add<EntryPointStarter>("EntryPointStarter");
    Types::Add<StartStarter>("StartStarter");
    Types::Add<StartScreen>("StartScreen");
    Types::Add<ParallaxCanvas>("ParallaxCanvas");
    Types::Add<RoomStarter>("RoomStarter");
    Types::Add<CommonRoomStarter>("CommonRoomStarter");
    Types::Add<KitchenStarter>("KitchenStarter");
    Types::Add<CommonKitchenStarter>("CommonKitchenStarter");
    Types::Add<EmptyStarter>("EmptyStarter");
    Types::Add<LoadingStarter>("LoadingStarter");
    Types::Add<RoomLoadingStarter>("RoomLoadingStarter");
    Types::Add<KitchenLoadingStarter>("KitchenLoadingStarter");
    Types::Add<LoadingAdviceSwapper>("LoadingAdviceSwapper");
    Types::Add<LoadingAnim>("LoadingAnim");
    Types::Add<LoadingImageRandomizer>("LoadingImageRandomizer");
    Types::Add<ClapperboardController>("ClapperboardController");
    Types::Add<ClapperboardLoading>("ClapperboardLoading");
    Types::Add<LoadingErrorWindow>("LoadingErrorWindow");
    Types::Add<SceneOpener>("SceneOpener");
    Types::Add<ForceUpdateWindow>("ForceUpdateWindow");

    // What is heard
    Types::Add<SoundManager>("SoundManager");
    Types::Add<AudioSettings>("AudioSettings");
    Types::Add<AudioSourceWrapper>("AudioSourceWrapper");
    Types::Add<AtmosphereAudioSourceWrapper>("AtmosphereAudioSourceWrapper");
    Types::Add<AtmosphereSoundPlayer>("AtmosphereSoundPlayer");
    Types::Add<SkeletonAnimationSoundPlayer>("SkeletonAnimationSoundPlayer");

    // Cameras and drawing order
    Types::Add<DefaultCamera>("DefaultCamera");
    Types::Add<AspectUtility>("AspectUtility");
    Types::Add<CameraScroll>("CameraScroll");
    Types::Add<CameraScrollController>("CameraScrollController");
    Types::Add<DoubleFingerZoom>("DoubleFingerZoom");
    Types::Add<Tarvik::GraphicsOrderer>("GraphicsOrderer");
    Types::Add<Tarvik::TopDownGraphicsOrderer>("TopDownGraphicsOrderer");
    Types::Add<Tarvik::GraphicsStaticOrder>("GraphicsStaticOrder");

    // The kitchen's pools
    Types::Add<FoodController>("FoodController");
    Types::Add<CookingTimerView>("CookingTimerView");
    Types::Add<FlyingToOrderPlace>("FlyingToOrderPlace");
    Types::Add<FlyingPlacePoolItem>("FlyingPlacePoolItem");
    Types::Add<VisitorView>("VisitorView");
    Types::Add<VisitorViewPoolItem>("VisitorViewPoolItem");
    Types::Add<FoodPoolsHolder>("FoodPoolsHolder");
    Types::Add<TimerPoolsHolder>("TimerPoolsHolder");
    Types::Add<FlyingOrdersPool>("FlyingOrdersPool");
    Types::Add<PoolVisitorView>("PoolVisitorView");

    // Widgets
    Types::Add<FontHolder>("FontHolder");
    Types::Add<ButtonWrapper>("ButtonWrapper");
    Types::Add<MultiImageButton>("MultiImageButton");
    Types::Add<MultiImageButtonWrapper>("MultiImageButtonWrapper");
    Types::Add<ToggleWrapper>("ToggleWrapper");
    Types::Add<TextWrapper>("TextWrapper");
    Types::Add<AlphaAnimationTextWrapper>("AlphaAnimationTextWrapper");
    Types::Add<ImageWrapper>("ImageWrapper");
    Types::Add<AlphaAnimationImageWrapper>("AlphaAnimationImageWrapper");
    Types::Add<SpriteWrapper>("SpriteWrapper");
    Types::Add<SliderWrapper>("SliderWrapper");
    Types::Add<ParticlesWrapper>("ParticlesWrapper");
    Types::Add<CameraWrapper>("CameraWrapper");
    Types::Add<SceneSkeletonWrapper>("SceneSkeletonWrapper");
    Types::Add<UiSkeletonWrapper>("UiSkeletonWrapper");
    Types::Add<UiSkeletonPlainWrapper>("UiSkeletonPlainWrapper");
    Types::Add<RectMaskWrapper>("RectMaskWrapper");
    Types::Add<ScrollAreaMask>("ScrollAreaMask");
    Types::Add<GrayscaleSoftMask>("GrayscaleSoftMask");
    Types::Add<ScrollAreaWrapper>("ScrollAreaWrapper");
    Types::Add<ProgressBar>("ProgressBar");
    Types::Add<RadialProgressBar>("RadialProgressBar");
    Types::Add<GraphicsLockView>("GraphicsLockView");
    Types::Add<AnimationLockView>("AnimationLockView");
    Types::Add<BaseTab>("BaseTab");
    Types::Add<ToggleSwitch>("ToggleSwitch");
    Types::Add<PaginationCreator>("PaginationCreator");
    Types::Add<BaseCountView>("BaseCountView");
    Types::Add<AnimatedCounter>("AnimatedCounter");
    Types::Add<ItemPunchEffect>("ItemPunchEffect");
    Types::Add<ConstantRotation>("ConstantRotation");
    Types::Add<FlareAnimationView>("FlareAnimationView");
    Types::Add<FadeImage>("FadeImage");
    Types::Add<LocaleText>("LocaleText");
    Types::Add<TimerView>("TimerView");
    Types::Add<TitleWaveAnimation>("TitleWaveAnimation");
    Types::Add<VersionLabel>("VersionLabel");
    Types::Add<WarpedText>("WarpedText");
    Types::Add<CurrencyAssetsHolder>("CurrencyAssetsHolder");
    Types::Add<CurrencyAssetView>("CurrencyAssetView");

    // The HUD
    Types::Add<UICanvas>("UICanvas");
    Types::Add<BaseUI>("BaseUI");
    Types::Add<BaseLayoutUI>("BaseLayoutUI");
    Types::Add<ScrollLayoutUI>("ScrollLayoutUI");
    Types::Add<BaseLayoutElementUI>("BaseLayoutElementUI");
    Types::Add<CurrencyUI>("CurrencyUI");
    Types::Add<EventIconsScrollView>("EventIconsScrollView");
    Types::Add<MovingUIElement>("MovingUIElement");
    Types::Add<WindowController>("WindowController");
    Types::Add<WindowShowHideAnimation>("WindowShowHideAnimation");
    Types::Add<WindowBackground>("WindowBackground");
    Types::Add<WindowDebugText>("WindowDebugText");
    Types::Add<NoticeWindow>("NoticeWindow");
    Types::Add<ErrorWindow>("ErrorWindow");
    Types::Add<ExitConfirmationWindow>("ExitConfirmationWindow");
    Types::Add<WindowCanvas>("WindowCanvas");
    Types::Add<ScreenBlurController>("ScreenBlurController");
    Types::Add<UIScaler>("UIScaler");
    Types::Add<SafeRectangle>("SafeRectangle");
}

}  // namespace Zadodir
