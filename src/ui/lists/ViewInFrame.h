// Makes the clipping panel of a list as large as the widget around it, on every screen ratio.
//
//     <Widget name="frame" left="0 14" right="1 -14" bottom="0 28" top="1 -14">
//       <Panel name="list" clipping="clip"><ViewInFrame/><ScrollView contentPivot="Top"/> ...</Panel>
//     </Widget>
#pragma once
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

class ViewInFrame : public engine::Behaviour {
public:
    void Fit();  // at once, for callers that fill the list right after

    void Enabled() override { Fit(); }
    void Step() override;

private:
    engine::Size seen;
};
