package com.veyrarealms.client;

import android.content.Intent;
import android.os.Bundle;
import org.qtproject.qt.android.bindings.QtActivity;

// As soon as Qt runs, it leads the player by the intent's link. By then that of an earlier start has to be gone, and
// one that has just come has to be there.
public class GameActivity extends QtActivity {
    @Override
    public void onCreate(Bundle savedState) {
        boolean isOld = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedState != null || isOld) setIntent(new Intent(this, GameActivity.class));
        super.onCreate(savedState);
    }

    @Override
    public void onNewIntent(Intent intent) {
        setIntent(intent);
        super.onNewIntent(intent);
    }
}
