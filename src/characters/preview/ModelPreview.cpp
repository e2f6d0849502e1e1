/*
 * Films a rented model with a camera of its own and paints the resulting texture as the widget's
 * image. Show returns the previous model, builds the stage if there is none, waits for the pool,
 * then hangs the model on the turntable and aims the camera. Show, Clear and onDestroy each raise
 * _request; whoever waited compares it with the number they started with and so learns that they
 * were overtaken. The stage is kept from one Show to the next until Clear or the end of the
 * widget.
 */
#include "characters/preview/ModelPreview.h"

#include "characters/FigureBuilder.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/TransformExtensions.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/render/ModelPicture.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"
#include "engine/templates/Templates.h"
#include "ui/effects/RotateObjectUIPanel.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::vec2;
using engine::vec3;

COMPONENT(ModelPreview);

namespace {

/// Stages stand in a row far below the world, too far apart to see each other. Answers the first free place.
size_t TakePlace(const Ref<Object>& stage) {
    static std::vector<Ref<Object>> stages;
    // A place is free once its reference tests false. With 0 and 2 taken this gives 1; with all
    // taken it gives the size of the list, which then grows by one.
    const auto place = size_t(std::ranges::find_if(stages, [](const auto& s) { return !s; }) - stages.begin());
    stages.resize(std::max(stages.size(), place + 1));
    stages[place] = stage;
    return place;
}

}  // namespace

engine::Task<Ref<Object>> ModelPreview::Show(std::string address, engine::Token whileOpen) {
    whileOpen.throwIfCancelled();
    const Ref<ModelPreview> kept(this);
    const uint32_t request = ++_request;
    ReturnModels();
    if (!_stage) SetUpStage();
    engine::run(ClearAfter(whileOpen, request));
    const Ref<Object> model = co_await Get<PoolManager>().Rent(std::move(address), false, whileOpen);
    // Somebody raised the number during the wait, and the stage may be gone as well. The late
    // model goes straight back to the pool, or nobody would return it.
    if (request != _request) {
        Get<PoolManager>().Return(model);
        co_return nullptr;
    }
    _model = model;
    model->setParent(_turntable.get(), false);
    TransformExtensions::SetUpVisual(*model, true);
    model->setActive(true);
    Aim();
    co_return model;
}

engine::Task<> ModelPreview::ClearAfter(engine::Token whileOpen, uint32_t request) {
    const Ref<ModelPreview> kept(this);
    // Ends on either event, but clears only if its own request is still the current one. After a
    // newer Show it just stops, as that call has started a watcher of its own.
    const auto isOver = [&] { return whileOpen.isCancelled() || request != _request; };
    co_await engine::waitUntil(isOver, object().destroyToken());
    if (request == _request) Clear();
}

void ModelPreview::Clear() {
    // A Show that still waits for its model then sees a different number and won't touch the stage
    // removed here.
    ++_request;
    ReturnModels();
    RemoveStage();
}

void ModelPreview::ReturnModels() {
    // The figure is taken apart while it still belongs to this preview; after ReturnChildren it is
    // the pool's.
    if (const Ref<FigureBuilder> figure = _model ? _model->get<FigureBuilder>() : nullptr) figure->DeInitialize();
    if (_turntable) Get<PoolManager>().ReturnChildren(*_turntable);
    _model = nullptr;
}

void ModelPreview::SetUpStage() {
    _stage = engine::the<engine::Templates>().get("preview-stage")->create();
    const size_t place = TakePlace(_stage);
    _stage->setLocalPosition({40 * float(place), -400, 0});
    _turntable = _stage->find("facing/turntable");
    _turntable->parent()->setLocalRotation(engine::fromDegrees({0, yaw, 0}));
    _camera = _stage->findBelow<engine::Camera>(true);
    // Named after the place, so stages that stand at the same time don't draw into one texture.
    _camera->target = engine::RenderTexture::named("preview-" + std::to_string(place));
    // The stage may be built while the widget is off; onEnable then switches the camera on.
    _camera->object().setActive(isRunning());
    engine::scene().add(*_stage);
    setTexture(_camera->target);
    if (const Ref<RotateObjectUIPanel> panel = get<RotateObjectUIPanel>(); panel && hit) {
        panel->rotateTransform = _turntable;
        panel->Initialize();
    }
}

void ModelPreview::RemoveStage() {
    if (const Ref<RotateObjectUIPanel> panel = get<RotateObjectUIPanel>()) panel->Deinitialize();
    if (_stage) engine::scene().destroy(*_stage);
    _stage = _turntable = nullptr;
    _camera = nullptr;
    setTexture(nullptr);
}

void ModelPreview::Aim() {
    _seen = {0, view};
    float middle = centre;
    if (fits) {
        float top = 0.1f, reach = 0;  // however it is turned
        // reach is the greatest distance from the vertical axis, so no turn brings a vertex
        // outside the width. With top 2, reach 0.5 and pitch 12, _seen becomes 1.25 wide and about
        // 2.6 high, and the camera looks at height 1.
        for (const engine::MeshVertex& vertex : engine::meshOf(*_model).vertices) {
            top = std::max(top, vertex.position.y);
            reach = std::max(reach, glm::length(vec2(vertex.position.x, vertex.position.z)));
        }
        _seen = {2.5f * reach, 1.2f * top + 2 * reach * std::sin(glm::radians(pitch))};
        middle = top / 2;
    }
    repaint();
    const engine::quat looking = engine::fromDegrees({pitch, 0, 0});
    _camera->object().setLocalRotation(looking);
    // Backs away from the middle along the line of sight by half of `farthest`, which leaves as
    // much depth behind that point as before it.
    _camera->object().setLocalPosition(vec3(0, middle, 0) - looking * vec3(0, 0, _camera->farthest / 2));
}

void ModelPreview::paint(engine::DrawList& list) {
    // On coarse screens it is drawn larger and shrunk, which smooths its edges.
    const float scale = engine::screen().pixelScale;
    // A pixelScale of 0.4 gives 0.8, one of 0.7 gives 1, and from 1 on it is used unchanged.
    const vec2 pixels = (rect().high() - rect().low()) * std::max(scale, std::min(2 * scale, 1.f));
    if (texture()) texture()->setSize(glm::max(engine::ivec2(pixels), 1));
    // The size is half the visible height, so the needed width is first turned into a height. For
    // 1.25 by 2.6 and an aspect of 0.4, the width asks for 3.125 and wins.
    if (_camera) _camera->orthographicSize = std::max(_seen.y, _seen.x / _camera->aspect()) / 2;
    RawImage::paint(list);
}

void ModelPreview::onEnable() {
    if (_camera) _camera->object().setActive(true);
}

void ModelPreview::onDisable() {
    if (_camera) _camera->object().setActive(false);
}

void ModelPreview::onDestroy() {
    ++_request;
    if (_stage) engine::scene().destroy(*_stage);
}

}  // namespace Runtime
