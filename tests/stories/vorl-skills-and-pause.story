seed 7
set vorllevel[0] 40
set vorlskilllvl[0][2] 0
set vorlskilllvl[0][3] 0
battle 0 0
run 1.5
key Alpha3                # the EMP holds the vorl for 1 s
run 0.1
expect vorlwaitskillno == 2
key Alpha4                # refused meanwhile
run 0.1
expect shieldrageselama == -1
run 1.1
expect vorlwaitskillno == -1
key Alpha4
run 0.5
key Escape
run 10
expect object mcpause
expect shieldrageselama > 2
click btnresume
expect no object fxclaw   # the click was meant for the button
run 3.2
expect shieldrageselama == -1
key Alpha1                # locked: nothing happens
run 0.1
expect no object fxsuck
click btnskilluse4        # still cooling down
run 0.1
expect shieldrageselama == -1
expect faults = 0
