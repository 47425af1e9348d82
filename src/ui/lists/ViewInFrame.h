// The clipping panel of a list shows as much as the widget around it covers, on every shape of screen.
//
//     <Widget name="frame" left="0 14" right="1 -14" bottom="0 28" top="1 -14">
//       <Panel name="list" clipping="clip"><ViewInFrame/><ScrollView contentPivot="Top"/> ...</Panel>
//     </Widget>
#pragma once
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

class ViewInFrame : public engine::Behaviour {
public:
    void Fit();  // now: for whoever fills the list in the same call

    void Enabled() override { Fit(); }
    void Step() override;

private:
    engine::Size seen;
};
