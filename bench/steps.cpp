// A step of many nodes with two actions each, against a bare loop that moves as many.
#include <cstdio>

#include "bench/Bench.h"

using namespace engine;

namespace {

constexpr int kSteps = 300;
constexpr int kNodes = 5000;

double withActions()
{
    const Ref<Node> scene = startScene();
    for (int i = 0; i < kNodes; ++i) {
        Node* node = scene->add(make<Node>());
        node->run(repeatForever(moveBy(1, {10, 20})));
        node->run(repeatForever(rotateBy(1, 360)));
    }
    const double time = milliseconds(kSteps, [] { director().step(); });
    director().reset();
    return time;
}

double bare()
{
    std::vector<Ref<Node>> nodes;
    for (int i = 0; i < kNodes; ++i) {
        nodes.push_back(make<Node>());
    }
    return milliseconds(kSteps, [&] {
        for (const Ref<Node>& node : nodes) {
            node->setPosition(node->position() + Vec{10, 20} * (1.0f / 30));
            node->setRotation(node->rotation() + 12);
        }
    });
}

}  // namespace

int main()
{
    const double actions = withActions();
    const double loop = bare();
    std::printf("steps: %.1f times a bare loop (%.3f ms, %.3f ms)\n", actions / loop, actions,
                loop);
}
