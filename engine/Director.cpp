#include "engine/Director.h"

#include "engine/Canvas.h"
#include "engine/Http.h"
#include "engine/ReadAhead.h"
#include "engine/Thread.h"

namespace engine {

namespace {

constexpr int kFlipSteps = 15;

}  // namespace

Director& director()
{
    // Never destroyed: nodes that outlive main() still sign off here.
    static auto* const director = new Director;
    return *director;
}

void Director::replace(Ref<Node> scene)
{
    _next = std::move(scene);
    _flips = false;
}

void Director::replaceWithFlip(Ref<Node> scene)
{
    _next = std::move(scene);
    _flips = _scene != nullptr;
}

void Director::changeScene()
{
    if (!_next || _leaving) return;
    _touches.cancelAll();
    Ref<Node> old = std::exchange(_scene, std::exchange(_next, nullptr));
    if (_flips) {
        _leaving = old;
        _flipStep = 0;
        _scene->setVisible(false);
    } else if (old) {
        free(std::move(old));
    }
    _scene->enter();
}

void Director::free(Ref<Node> scene)
{
    if (!scene) return;
    scene->exit();
    scene->cleanUp();
}

// The old scene turns until it stands edge-on, then the new one turns in from there.
void Director::stepFlip()
{
    if (!_leaving) return;
    ++_flipStep;
    const float degrees = 180.0f * static_cast<float>(_flipStep) / kFlipSteps;
    _leaving->setVisible(degrees < 90);
    _leaving->setTurn(degrees);
    _scene->setVisible(degrees >= 90);
    _scene->setTurn(degrees - 180);
    if (_flipStep < kFlipSteps) return;
    free(std::exchange(_leaving, nullptr));
}

void Director::runHandedOver()
{
    std::vector<std::function<void()>> functions;
    {
        const std::lock_guard lock(_mutex);
        functions.swap(_handedOver);
    }
    for (const auto& function : functions) {
        function();
    }
}

void Director::onNextStep(std::function<void()> function)
{
    const std::lock_guard lock(_mutex);
    _handedOver.push_back(std::move(function));
}

void Director::step()
{
    if (_ended || _paused) return;
    _ignoresTouches = false;
    Thread::takeTurns();
    changeScene();
    runHandedOver();
    http::deliver();
    _timeline.advance(stepSeconds());
    _timeline.callSteps();
    for (const Call<>& call : std::exchange(_stepEnd, {})) {
        call();
    }
    stepFlip();
    ++_steps;
}

void Director::reset()
{
    _next = nullptr;
    free(std::exchange(_leaving, nullptr));
    free(std::exchange(_scene, nullptr));
    http::cancelAll();
    endReadAhead();
    {
        const std::lock_guard lock(_mutex);
        _handedOver.clear();
    }
    _touches.cancelAll();
    _touches.setEnabled(true);
    _ignoresTouches = false;
    _stepEnd.clear();
    _steps = 0;
    _speed = 1;
    _paused = false;
    _ended = false;
}

void Director::pause()
{
    _touches.cancelAll();
    _paused = true;
}

void Director::resume()
{
    _paused = false;
}

void Director::fingerDown(int finger, Vec position)
{
    if (!_paused && !_leaving && !_ignoresTouches) _touches.began(finger, position);
}

void Director::fingerMoved(int finger, Vec position)
{
    _touches.moved(finger, position);
}

void Director::fingerUp(int finger, Vec position)
{
    _touches.ended(finger, position);
}

void Director::cancelTouches()
{
    _touches.cancelAll();
    _ignoresTouches = true;
}

void Director::pressBack()
{
    if (_paused || _leaving || !_scene) return;
    std::vector<Ref<Node>> nodes{_scene};
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        for (const Ref<Node>& child : nodes[i]->children()) {
            nodes.push_back(child);
        }
    }
    for (const Ref<Node>& node : nodes) {
        if (node->_receivesBackKey && node->isRunning()) node->backPressed();
    }
}

void Director::draw(Canvas& canvas)
{
    canvas.begin();
    if (_leaving) _leaving->render(canvas, {});
    if (_scene) _scene->render(canvas, {});
    canvas.end();
}

}  // namespace engine
